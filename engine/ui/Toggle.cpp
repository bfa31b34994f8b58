/*
 * Clicks go through SetOn, which updates the mark and switches off the group's other toggles
 * before telling its own listeners.
 */
#include "engine/ui/Toggle.h"

#include "engine/scene/Description.h"

namespace engine {

void Toggle::Describe(Description<Toggle>& d) {
  d.Inherit<Pressable>();
  FIELDS(isOn);
  OPTIONAL_FIELDS(mark, group);
  FIELDS(onChange);
}

void Toggle::SetOn(bool value) {
  if (value == isOn) return;
  isOn = value;
  if (mark) mark->SetActive(isOn);
  if (isOn && group) {
    for (Toggle* other : group->AllBelow<Toggle>()) {
      if (other != this) other->SetOn(false);
    }
  }
  // The action may destroy this toggle, so this is checked before its members are used again.
  const Ref<Toggle> self = this;
  onChange.Run();
  if (self) OnChange.RaiseEach(isOn);
}

void Toggle::OnCreate() {
  if (mark) mark->SetActive(isOn);
}

void Toggle::OnPointerClick(const PointerEvent&) {
  if (Answers()) SetOn(group ? true : !isOn);
}

}  // namespace engine
