#pragma once
#include "engine/scene/Component.h"
#include "game/app/Events.h"

namespace ui {

// Lets a control send an event to the game flow, whose current state decides where it leads.
class EventSender : public engine::Component {
 public:
  static void Describe(engine::Description<EventSender>& d);
  void Send();  // call this when the control is pressed
  app::Event EventToSend() const { return event; }

 private:
  app::Event event = app::Event::Back;
};

}  // namespace ui
