/*
 * Shows and hides a window by moving one visibility value between 0 and 1 in real time. Show and
 * Hide set the state, OnUpdate moves the value, and Apply turns it into opacity and shift. Both
 * directions share the value, so a change of mind halfway continues from there.
 */
#include "engine/ui/Popup.h"

#include "engine/core/Time.h"
#include "engine/scene/Description.h"
#include "engine/ui/Interface.h"

namespace engine {

namespace {
constexpr float showTime = 0.18f, riseTime = 0.22f, hideTime = 0.14f;  // seconds
constexpr float smallest = 0.94f, lowest = -16;
}  // namespace

void Popup::Describe(Description<Popup>& d) {
  OPTIONAL_FIELDS(content);
  FIELDS(rises);
}

void Popup::Show(bool animated) {
  Owner().SetActive(true);
  if (!animated) return FinishShowing();
  surprise.Begin();
  Interface::MarkAsNew(Owner());
  // A popup that is fully shown doesn't animate again, but its surprise has begun anew.
  if (state != PopupState::Shown) state = PopupState::Showing;
}

void Popup::Hide() {
  if (state == PopupState::Hidden) return;
  state = PopupState::Hiding;
  const bool isOnScreen = Running();
  // Off screen, no update would finish the animation.
  if (!isOnScreen) FinishHiding();
}

void Popup::OnUpdate() {
  const float step = Time::RealDelta();
  if (state == PopupState::Showing) {
    SetVisibility(MoveTowards(visibility, 1, step / (rises ? riseTime : showTime)));
    if (visibility == 1) FinishShowing();
  } else if (state == PopupState::Hiding) {
    SetVisibility(MoveTowards(visibility, 0, step / hideTime));
    if (visibility == 0) FinishHiding();
  }
}

void Popup::OnDisable() {
  if (state == PopupState::Hiding) FinishHiding();
}

void Popup::FinishShowing() {
  SetVisibility(1);
  state = PopupState::Shown;
}

void Popup::FinishHiding() {
  SetVisibility(0);
  // Has to come before SetActive, so that OnDisable no longer finds Hiding and doesn't finish a
  // second time.
  state = PopupState::Hidden;
  Owner().SetActive(false);
}

void Popup::SetVisibility(float value) {
  visibility = value;
  if (content && !rises) content->Owner().SetScale(Lerp(smallest, 1, EasedVisibility()));
}

float Popup::EasedVisibility() const {
  // Halfway, this is 0.75, so the content is at a scale of 0.985, or 4 units too low if it rises.
  return 1 - (1 - visibility) * (1 - visibility);
}

void Popup::Apply(VisualState& visual) const {
  constexpr float minAlpha = 0.001f;  // not 0, so that it takes presses as soon as it starts to appear
  visual.alpha *= state == PopupState::Hidden ? 0 : std::max(visibility, minAlpha);
  if (rises) visual.shift += Lerp(lowest, 0, EasedVisibility());
  if (state == PopupState::Hiding) visual.takesPresses = false;
}

}  // namespace engine
