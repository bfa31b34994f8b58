#include "engine/ui/Popup.h"

#include "engine/core/Time.h"
#include "engine/scene/Description.h"

namespace engine {

namespace {
constexpr float showTime = 0.18f, hideTime = 0.14f, smallest = 0.94f;
}

void Popup::Describe(Description<Popup>& d) {
  d.Field("content", &Popup::content).Optional();
  d.Field("stays", &Popup::stays);
}

void Popup::Show(bool animated) {
  Owner().SetActive(true);
  if (state == PopupState::Shown) return;
  state = PopupState::Showing;
  if (!animated) SetVisibility(1);
}

void Popup::Hide(bool animated) {
  if (state == PopupState::Hidden) return;
  state = PopupState::Hiding;
  if (!animated) SetVisibility(0);
}

void Popup::OnUpdate() {
  const float step = Time::RealDelta();
  if (state == PopupState::Showing) SetVisibility(MoveTowards(visibility, 1, step / showTime));
  if (state == PopupState::Hiding) SetVisibility(MoveTowards(visibility, 0, step / hideTime));
}

void Popup::SetVisibility(float value) {
  visibility = value;
  if (content) content->Owner().SetScale(Lerp(smallest, 1, 1 - (1 - value) * (1 - value)));
  if (state == PopupState::Showing && value == 1) state = PopupState::Shown;
  const bool hidden = state == PopupState::Hiding && value == 0;
  if (hidden) state = PopupState::Hidden;

  const Ref<Popup> self = this;
  OnVisibilityChanged.RaiseEach(value);
  if (self && hidden && state == PopupState::Hidden) Finish();
}

void Popup::Finish() {
  const Ref<Popup> self = this;
  Owner().SetActive(false);
  const auto action = WhenHidden;
  if (action) action();
  if (self && !stays && state == PopupState::Hidden) Owner().Destroy();
}

void Popup::Apply(Sight& sight) const {
  sight.alpha *= visibility;
  if (state != PopupState::Shown) sight.takesPresses = false;
}

}  // namespace engine
