#include "engine/ui/ScrollRect.h"

#include <optional>

#include "engine/core/Time.h"
#include "engine/scene/Description.h"

namespace engine {

namespace {

// How far the content gets beyond its end if the player drags it this far. It follows the pointer less and less: at
// first 55 % of the way, and never by more than the length of the view.
float Resisted(float dragged, float viewLength) {
  const float way = dragged * 0.55f;
  return way / (1 + std::abs(way) / viewLength);
}

}  // namespace

void ScrollRect::Describe(Description<ScrollRect>& d) {
  FIELDS(content);
  OPTIONAL_FIELDS(viewport, horizontalBar, verticalBar);
  FIELDS(vertical, snaps);
}

// Position

float ScrollRect::DistanceFromStart(const Rect& rect) const {
  const Rect view = View().Local();
  return vertical ? view.MaxY() - rect.MaxY() : rect.x - view.x;  // y points up
}

float ScrollRect::Position() const {
  return -DistanceFromStart(content->LocalIn(View()));
}

float ScrollRect::EndPosition() const {
  return std::max(0.0f, LengthOf(content->Local()) - LengthOf(View().Local()));
}

float ScrollRect::Fraction() const {
  const float end = EndPosition();
  return end > 0 ? Position() / end : 1;
}

// To scroll down, the content has to move up. To scroll to the right, it has to move to the left.
void ScrollRect::SetPosition(float position) {
  const float distance = position - Position();
  content->SetPosition(content->Position() + (vertical ? Vector2{0, distance} : Vector2{-distance, 0}));
}

void ScrollRect::ScrollTo(float fraction) {
  SetPosition(fraction * EndPosition());
  Stop();
}

// Scrolls no further than necessary.
void ScrollRect::ScrollIntoView(const Rect& rect) {
  const float start = DistanceFromStart(rect);
  const float nearestVisible = Clamp(start, 0, LengthOf(View().Local()) - LengthOf(rect));
  SetPosition(Position() + start - nearestVisible);
  Stop();
}

void ScrollRect::ClampToBounds() {
  SetPosition(Clamp(Position(), 0, EndPosition()));
  Stop();
}

void ScrollRect::Stop() {
  velocity = 0;
  if (phase != Phase::Dragging) phase = Phase::Resting;
}

// Dragging

void ScrollRect::OnPossibleDrag(const PointerEvent&) {
  velocity = 0;  // a press stops content that is drifting
}

void ScrollRect::OnBeginDrag(const PointerEvent& event) {
  outer = IsForOuter(event) ? Owner().Parent()->GetInAncestors<ScrollRect>() : nullptr;
  if (outer) return outer->OnBeginDrag(event);
  phase = Phase::Dragging;
  pointerAtStart = PointerPosition(event);
  positionAtStart = lastPosition = Position();
}

// A drag across the direction in which this scrolls is for the ScrollRect around it.
bool ScrollRect::IsForOuter(const PointerEvent& drag) const {
  const Vector2 distance = drag.position - drag.pressPosition;
  const bool isSideways = std::abs(distance.x) > std::abs(distance.y);
  const bool isUpOrDown = std::abs(distance.y) > std::abs(distance.x);
  return Owner().Parent() && (vertical ? isSideways : isUpOrDown);
}

// In the direction of scrolling. If the pointer takes the content along, the position grows by as much as this does.
float ScrollRect::PointerPosition(const PointerEvent& event) const {
  const Vector2 pointer = View().ToLocal(event.position);
  return vertical ? pointer.y : -pointer.x;
}

void ScrollRect::OnDrag(const PointerEvent& event) {
  if (outer) return outer->OnDrag(event);
  if (phase != Phase::Dragging) return;
  const float dragged = positionAtStart + PointerPosition(event) - pointerAtStart;
  const float allowed = Clamp(dragged, 0, EndPosition());
  SetPosition(allowed + Resisted(dragged - allowed, LengthOf(View().Local())));
}

void ScrollRect::OnEndDrag(const PointerEvent& event) {
  if (const Ref<ScrollRect> other = std::exchange(outer, {})) return other->OnEndDrag(event);
  phase = Phase::Drifting;
}

// The wheel

void ScrollRect::OnWheel(const PointerEvent& event) {
  if (phase == Phase::Dragging) return;
  const float direction = -event.wheel;  // turned away from the player, the wheel scrolls back to the start
  if (snaps) return SnapToNearestElement(direction);
  constexpr float step = 60;
  SetPosition(Position() + direction * step);
  ClampToBounds();
}

// Every frame

void ScrollRect::OnLateUpdate() {
  const float seconds = Time::RealDelta();
  if (seconds > 0) Step(seconds);

  const float fraction = Fraction();
  UpdateBar(fraction);
  if (std::exchange(lastFraction, fraction) != fraction) onChange.RaiseSafely();
}

void ScrollRect::Step(float seconds) {
  const float now = Position();
  if (phase == Phase::Dragging) {
    const float dragVelocity = (now - std::exchange(lastPosition, now)) / seconds;
    velocity = Lerp(velocity, dragVelocity, seconds * 10);
    return;
  }

  if (phase == Phase::Snapping) {
    constexpr float close = 1;
    if (std::abs(snapTarget - now) >= close) return Approach(snapTarget, seconds);
    SetPosition(snapTarget);
    phase = Phase::Resting;
    return;
  }

  // Spring back, if the player has released the content beyond its end, or if it has become shorter.
  const float allowed = Clamp(now, 0, EndPosition());
  if (std::abs(allowed - now) > 0.1f) {
    velocity = 0;
    return Approach(allowed, seconds);
  }

  if (phase == Phase::Drifting) Drift(seconds);
}

void ScrollRect::Approach(float target, float seconds) {
  constexpr float rate = 12;
  SetPosition(target + (Position() - target) * std::exp(-rate * seconds));
}

void ScrollRect::Drift(float seconds) {
  constexpr float remainingAfterASecond = 0.135f;  // of the velocity
  velocity *= std::pow(remainingAfterASecond, seconds);
  SetPosition(Position() + velocity * seconds);

  const float slowest = snaps ? 300 : 1;
  if (std::abs(velocity) >= slowest) return;
  velocity = 0;
  phase = Phase::Resting;
  if (snaps) SnapToNearestElement();
}

// Lets the content move to where its nearest element begins. With a direction, only elements that are further on (1) or
// further back (-1) count.
void ScrollRect::SnapToNearestElement(float direction) {
  const float now = Position();
  std::optional<float> nearest;
  for (auto& child : content->Owner().Children()) {
    const Element* element = child->ActiveSelf() ? child->Get<Element>() : nullptr;
    if (!element) continue;
    const float start = now + DistanceFromStart(element->LocalIn(View()));
    const float target = Clamp(start, 0, EndPosition());  // the last elements can't get to the start of the view

    const bool isInDirection = direction == 0 || (target - now) * direction >= 1;
    const bool isNearest = !nearest || std::abs(target - now) < std::abs(*nearest - now);
    if (isInDirection && isNearest) nearest = target;
  }
  snapTarget = nearest.value_or(now);
  phase = Phase::Snapping;
}

// The bar

// A vertical bar has its value 0 at the bottom, but scrolling starts at the top.
void ScrollRect::OnEnable() {
  if (verticalBar) barMoved = verticalBar->onMoved.Connect([this](float value) { ScrollTo(1 - value); });
  if (horizontalBar) barMoved = horizontalBar->onMoved.Connect([this](float value) { ScrollTo(value); });
}

void ScrollRect::UpdateBar(float fraction) {
  const float visible = LengthOf(View().Local()) / std::max(LengthOf(content->Local()), 1.0f);
  if (verticalBar) verticalBar->Show(1 - fraction, visible);
  if (horizontalBar) horizontalBar->Show(fraction, visible);
}

}  // namespace engine
