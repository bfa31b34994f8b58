#pragma once
#include "engine/scene/Component.h"
#include "game/app/Events.h"

namespace ui {

// Lets a control send an event to the game flow, whose current state decides where it leads.
class UIView : public engine::Component {
 public:
  static void Describe(engine::Description<UIView>& d);
  void Event();  // call this when the control is pressed
  app::Event EventToSend() const { return event; }

 private:
  app::Event event = app::Event::Back;
};

}  // namespace ui
