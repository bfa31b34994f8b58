#pragma once
#include "engine/ui/Group.h"
#include "game/app/Events.h"

namespace ui {

// Lets a button send an event to the game flow, whose current state decides where it leads. As long as that place is
// closed, the button is locked.
class EventSender : public engine::Group {
 public:
  static void Describe(engine::Description<EventSender>& d);
  bool Interactable() const override;
  std::string DisabledReason() const override;
  void Send();  // call this when the button is pressed
  app::Event EventToSend() const { return event; }

 private:
  app::Event event = app::Event::ShowHall;
};

}  // namespace ui
