#pragma once
#include "game/app/Events.h"
#include "game/ui/windows/GateLock.h"

namespace ui {

// Lets a button send an event to the game flow, whose current state decides where it leads. As long as that place is
// closed, the button is locked.
class EventSender : public GateLock {
 public:
  static void Describe(engine::Description<EventSender>& d);
  void Send();  // call this when the button is pressed
  app::Event EventToSend() const { return event; }

 private:
  std::string WhyLocked() const override;

  app::Event event = app::Event::Back;
};

}  // namespace ui
