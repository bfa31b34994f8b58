#include "engine/ui/Button.h"

#include "engine/core/Time.h"
#include "engine/scene/Description.h"
#include "engine/ui/Group.h"
#include "engine/ui/Interface.h"

namespace engine {

namespace {
constexpr float hoverTime = 0.12f, pressTime = 0.08f;
}

void Pressable::Describe(Description<Pressable>& d) {
  d.Inherit<Switch>();
}

bool Pressable::Answers() const {
  return Interactable() && Running() && !Group::FindOff(Owner());
}

void Pressable::OnUpdate() {
  hover = MoveTowards(hover, hovered ? 1 : 0, Time::RealDelta() / hoverTime);
  press = MoveTowards(press, pressed ? 1 : 0, Time::RealDelta() / pressTime);
}

void Pressable::OnDisable() {
  hovered = pressed = false;
  hover = press = 0;
}

void Pressable::Apply(Sight& sight) const {
  if (!Enabled()) return;
  if (!Answers()) {
    sight.off = true;
    return;
  }
  sight.light *= (1 + 0.08f * hover) * (1 - 0.1f * press);
  sight.shift -= 2 * press;
}

void Button::Describe(Description<Button>& d) {
  d.Inherit<Pressable>();
  FIELDS(onClick);
}

void Button::OnPointerClick(const PointerEvent&) {
  if (!Answers()) return TellWhyNot();
  const Ref<Button> self = this;
  onClick.Run();
  if (self) OnClick.RaiseEach();
}

void Button::TellWhyNot() const {
  const Switch* off = Interactable() ? static_cast<const Switch*>(Group::FindOff(Owner())) : this;
  if (off && !off->Refusal().empty()) Interface::Current().OnRefused.RaiseEach(off->Refusal());
}

}  // namespace engine
