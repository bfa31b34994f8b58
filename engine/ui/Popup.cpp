#include "engine/ui/Popup.h"

#include "engine/core/Time.h"
#include "engine/scene/Description.h"
#include "engine/ui/Interface.h"

namespace engine {

namespace {
constexpr float showTime = 0.18f, riseTime = 0.22f, hideTime = 0.14f;
constexpr float smallest = 0.94f, lowest = -16;
}  // namespace

void Popup::Describe(Description<Popup>& d) {
  OPTIONAL_FIELDS(content);
  FIELDS(stays, rises);
}

void Popup::Show(bool animated) {
  Owner().SetActive(true);
  Interface::InvalidateHover();
  if (state == PopupState::Shown) return;
  state = PopupState::Showing;
  if (!animated) SetVisibility(1);
}

void Popup::Hide(bool animated) {
  if (state == PopupState::Hidden) return;
  Interface::InvalidateHover();
  state = PopupState::Hiding;
  if (!animated || !Running()) SetVisibility(0);  // invisible, so there is nothing to animate
}

void Popup::OnUpdate() {
  const float step = Time::RealDelta();
  if (state == PopupState::Showing) SetVisibility(MoveTowards(visibility, 1, step / (rises ? riseTime : showTime)));
  if (state == PopupState::Hiding) SetVisibility(MoveTowards(visibility, 0, step / hideTime));
}

void Popup::OnDisable() {
  if (state == PopupState::Hiding) SetVisibility(0);
}

void Popup::SetVisibility(float value) {
  visibility = value;
  if (content && !rises) content->Owner().SetScale(Lerp(smallest, 1, EasedVisibility()));
  if (state == PopupState::Showing && value == 1) state = PopupState::Shown;
  if (state != PopupState::Hiding || value > 0) return;
  state = PopupState::Hidden;
  Owner().SetActive(false);
  if (!stays) Owner().Destroy();
}

float Popup::EasedVisibility() const {
  return 1 - (1 - visibility) * (1 - visibility);
}

void Popup::Apply(VisualState& visual) const {
  constexpr float minAlpha = 0.001f;  // not 0, so that it blocks presses as soon as it starts to appear
  visual.alpha *= state == PopupState::Hidden ? 0 : std::max(visibility, minAlpha);
  if (rises) visual.shift += Lerp(lowest, 0, EasedVisibility());
  if (state != PopupState::Shown) visual.reactsToPresses = false;
}

}  // namespace engine
