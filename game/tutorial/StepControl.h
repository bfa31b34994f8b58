#pragma once
#include "engine/core/Event.h"
#include "engine/scene/Object.h"

namespace tutorial {

struct Step;

// The control that a step points at. Finds it on screen, and informs the tutorial when the player presses it.
class StepControl {
 public:
  // Call this in every frame. Returns null as long as the player can't press the control: it is on another screen or
  // disabled, or something covers it. What belongs to `overlay` doesn't count, because it makes room for the control.
  engine::Object* FindPressable(const Step& step, const engine::Object& overlay);
  void Forget();  // call this when the step is over

 private:
  void Set(engine::Object* object, const Step& step);

  engine::Ref<engine::Object> control;
  engine::Connection click;
};

}  // namespace tutorial
