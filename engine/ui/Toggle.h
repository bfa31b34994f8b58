#pragma once
#include "engine/ui/Button.h"

namespace engine {

// A switch. In a group one at most is on, and a click does not switch it off.
class Toggle : public Pressable, public ClickHandler {
 public:
  static void Describe(Description<Toggle>& d);

  void SetOn(bool value);  // tells the listeners if that is new
  Event<bool> OnChange;

  void OnCreate() override;
  void OnPointerClick(const PointerEvent&) override;

 private:
  bool isOn = false;
  Ref<Object> mark;   // shown while it is on
  Ref<Object> group;  // all toggles below it belong together
  Action onChange;
};

}  // namespace engine
