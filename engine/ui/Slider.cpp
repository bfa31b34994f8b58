/*
 * Turns presses and drags on a track into a value from 0 to 1. They pass through MoveTo and
 * ValueAt to SetValue, which updates the display before it tells the listeners. ScrollBar has its
 * own ValueAt and UpdateDisplay, since its handle has a length.
 */
#include "engine/ui/Slider.h"

#include "engine/scene/Description.h"

namespace engine {

void Slider::Describe(Description<Slider>& d) {
  d.Inherit<Pressable>();
  FIELDS(value, vertical);
  OPTIONAL_FIELDS(handle);
  FIELDS(onChange);
}

void Slider::SetValue(float newValue) {
  newValue = Clamp01(newValue);
  if (newValue == value) return;
  value = newValue;
  UpdateDisplay();
  // onChange may destroy this slider, so onMoved is only touched if it is still there.
  const Ref<Slider> self = this;
  onChange.Run();
  if (self) onMoved.RaiseSafely(value);
}

void Slider::UpdateDisplay() {
  if (Bar* bar = Owner().Get<Bar>()) bar->SetAmount(Value());
  if (handle) handle->SetAnchors(vertical ? Vector2{0.5f, Value()} : Vector2{Value(), 0.5f});
}

void Slider::OnPointerDown(const PointerEvent& event) {
  Pressable::OnPointerDown(event);
  MoveTo(event.position);
}

void Slider::OnDrag(const PointerEvent& event) {
  MoveTo(event.position);
}

void Slider::MoveTo(Vector2 screen) {
  if (CanBePressed()) SetValue(ValueAt(PositionOnTrack(screen)));
}

float Slider::PositionOnTrack(Vector2 screen) const {
  const Element& element = Owner().Need<Element>();
  const Vector2 point = element.ToLocal(screen);
  const Rect& track = element.Local();
  return vertical ? (point.y - track.y) / track.height : (point.x - track.x) / track.width;
}

void ScrollBar::Describe(Description<ScrollBar>& d) {
  d.Inherit<Slider>();
}

void ScrollBar::Show(float newValue, float visibleFraction) {
  constexpr float all = 0.999f;  // while a window moves, rounding errors must not make the bar flicker
  Owner().SetActive(visibleFraction < all);
  // Set directly, without SetValue: onMoved would make the ScrollRect scroll and stop its own
  // movement.
  value = Clamp01(newValue);
  length = Clamp(visibleFraction, 0.05f, 1);
  UpdateDisplay();
}

void ScrollBar::OnPointerDown(const PointerEvent& event) {
  const float fromStart = PositionOnTrack(event.position) - HandleStart();
  const bool isOnHandle = fromStart >= 0 && fromStart <= length;
  // Must be known before Slider::OnPointerDown, which already moves the handle. A press beside the
  // handle centres it on the pointer.
  grip = isOnHandle ? fromStart : length / 2;
  Slider::OnPointerDown(event);
}

float ScrollBar::ValueAt(float position) const {
  // With a length of 0.2 and a grip of 0.1, position 0.5 gives 0.4 / 0.8 = 0.5. A handle of full
  // length has no way to go, and would divide by zero.
  return length < 1 ? (position - grip) / (1 - length) : 0;
}

void ScrollBar::UpdateDisplay() {
  if (!handle) return;
  const float start = HandleStart(), end = start + length;
  handle->SetAnchorMin(vertical ? Vector2{0, start} : Vector2{start, 0});
  handle->SetAnchorMax(vertical ? Vector2{1, end} : Vector2{end, 1});
}

}  // namespace engine
