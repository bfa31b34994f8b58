/*
 * Animates how a pressable element looks and handles clicks on a button. Pointer events only set
 * flags; OnUpdate moves two progress values towards them, and Apply turns these into brightness
 * and shift. Clicks and the greyed-out look depend on the same CanBePressed.
 */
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
  d.Inherit<Disableable>();
}

bool Pressable::CanBePressed() const {
  return Interactable() && Running() && !Group::FindDisabled(Owner());
}

void Pressable::OnUpdate() {
  hover = MoveTowards(hover, hovered ? 1 : 0, Time::RealDelta() / hoverTime);
  press = MoveTowards(press, pressed ? 1 : 0, Time::RealDelta() / pressTime);
}

void Pressable::OnDisable() {
  hovered = pressed = false;
  hover = press = 0;
}

void Pressable::Apply(VisualState& visual) const {
  if (!Enabled()) return;
  if (!CanBePressed()) {
    visual.greyedOut = true;
    return;
  }
  visual.brightness *= (1 + 0.08f * hover) * (1 - 0.1f * press);
  visual.shift -= 2 * press;
}

void Button::Describe(Description<Button>& d) {
  d.Inherit<Pressable>();
  FIELDS(onClick);
}

void Button::OnPointerClick(const PointerEvent&) {
  if (!CanBePressed()) return ReportDisabledReason();
  // The action or a handler may destroy this button. The reference is then null, and the remaining
  // events are skipped.
  const Ref<Button> self = this;
  onClick.Run();
  if (self) onPressed.RaiseSafely();
  if (self) Interface::Current().onPressed.RaiseSafely(Owner());
}

void Button::ReportDisabledReason() const {
  // The button's own reason comes before that of a group. If neither is disabled, nothing is
  // reported.
  const Disableable* disabled = this;
  if (Interactable()) disabled = Group::FindDisabled(Owner());
  if (!disabled || disabled->DisabledReason().empty()) return;
  Interface::Current().onDisabledPressed.RaiseSafely(disabled->DisabledReason());
}

}  // namespace engine
