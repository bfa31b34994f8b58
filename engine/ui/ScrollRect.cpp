#include "engine/ui/ScrollRect.h"

#include "engine/core/Time.h"
#include "engine/scene/Description.h"

namespace engine {

namespace {

constexpr float wheelStep = 60;
constexpr float negligible = 1;       // smaller speeds and distances count as 0
constexpr float snappingSpeed = 300;  // below this speed, released content moves to the nearest element
constexpr float damping = 0.135f;     // the fraction of the velocity that is left after a second

// The position of the view along one axis: 0 at the left or bottom end of the content, 1 at the other end.
float PositionAlong(float viewMin, float viewLength, float contentMin, float contentLength) {
  const float hidden = contentLength - viewLength;
  if (hidden > 0) return (viewMin - contentMin) / hidden;
  return viewMin > contentMin ? 1.0f : 0.0f;  // there is room for everything, but it may have been dragged out of view
}

// How far the content gets beyond its end if the player drags it this far. It follows the pointer less and less: at
// first 55 % of the way, and never by more than the length of the view.
float Resisted(float dragged, float viewLength) {
  const float way = dragged * 0.55f;
  return way / (1 + std::abs(way) / viewLength);
}

// The part of the remaining way that content covers in a frame while it moves to where it has to stop.
float Approach(float seconds) {
  constexpr float rate = 12;
  return 1 - std::exp(-rate * seconds);
}

}  // namespace

void ScrollRect::Describe(Description<ScrollRect>& d) {
  FIELDS(content);
  OPTIONAL_FIELDS(viewport, horizontalBar, verticalBar);
  FIELDS(horizontal, vertical, snaps);
}

void ScrollRect::OnEnable() {
  if (horizontalBar) {
    horizontalMoved = horizontalBar->OnChange.Connect([this](float x) { SetPosition({x, Position().y}); });
  }
  if (verticalBar) verticalMoved = verticalBar->OnChange.Connect([this](float y) { SetPosition({Position().x, y}); });
}

// Moving the content

Vector2 ScrollRect::Position() const {
  const Rect view = ViewBounds(), all = ContentBounds();
  return {PositionAlong(view.x, view.width, all.x, all.width), PositionAlong(view.y, view.height, all.y, all.height)};
}

void ScrollRect::SetPosition(Vector2 value) {
  const Rect view = ViewBounds(), all = ContentBounds();
  const Vector2 hidden{std::max(0.0f, all.width - view.width), std::max(0.0f, all.height - view.height)};
  const Vector2 newCorner = view.Min() - value * hidden;  // of the content
  Move({hidden.x > 0 ? newCorner.x - all.x : 0, hidden.y > 0 ? newCorner.y - all.y : 0});
  NotifyMoved();
}

void ScrollRect::Move(Vector2 offset) {
  content->SetPosition(content->Position() + offset);
}

void ScrollRect::ScrollIntoView(const Rect& rect) {
  const Rect view = ViewBounds();
  const Vector2 offset{Clamp(rect.x, view.x, view.MaxX() - rect.width) - rect.x,
                       Clamp(rect.y, view.y, view.MaxY() - rect.height) - rect.y};
  Move({horizontal ? offset.x : 0, vertical ? offset.y : 0});
}

void ScrollRect::ClampToBounds() {
  content->SetPosition(Clamped(content->Position()));
  StopMoving();
}

void ScrollRect::StopMoving() {
  velocity = {};
  snapTarget.reset();
}

// The nearest position at which there is no gap between the content and an edge of the view.
Vector2 ScrollRect::Clamped(Vector2 contentPosition) const {
  const Rect view = ViewBounds(), all = ContentBounds();
  const Vector2 now = content->Position();
  // The positions at which an edge of the content is at the same edge of the view.
  const float left = now.x + (view.x - all.x), right = now.x + (view.MaxX() - all.MaxX());
  const float top = now.y + (view.MaxY() - all.MaxY()), bottom = now.y + (view.y - all.y);

  // Content that is smaller than the view always leaves a gap. It is aligned to the top left.
  Vector2 clamped = contentPosition;
  if (horizontal) clamped.x = all.width > view.width ? Clamp(contentPosition.x, right, left) : left;
  if (vertical) clamped.y = all.height > view.height ? Clamp(contentPosition.y, top, bottom) : top;
  return clamped;
}

// The position of the content at which the nearest element begins where the view does, at the top or the left. Only
// counts elements in this direction, unless it is 0.
Vector2 ScrollRect::PositionOfNearestElement(Vector2 direction) const {
  const Rect view = ViewBounds();
  const Vector2 now = content->Position();
  std::optional<Vector2> nearest;  // how far the content has to move
  for (auto& child : content->Owner().Children()) {
    const Element* element = child->ActiveSelf() ? child->Get<Element>() : nullptr;
    if (!element) continue;
    const Rect bounds = element->LocalIn(View());
    const Vector2 toStart = vertical ? Vector2{0, view.MaxY() - bounds.MaxY()} : Vector2{view.x - bounds.x, 0};
    const Vector2 movement = Clamped(now + toStart) - now;  // the last elements can't get to the start of the view

    const bool isInDirection = direction == Vector2{} || Dot(movement, direction) >= negligible;
    const bool isNearest = !nearest || Length(movement) < Length(*nearest);
    if (isInDirection && isNearest) nearest = movement;
  }
  return now + nearest.value_or(Vector2{});
}

// Input

void ScrollRect::OnPossibleDrag(const PointerEvent&) {
  StopMoving();
}

void ScrollRect::OnBeginDrag(const PointerEvent& event) {
  if (!Enabled()) return;

  // If the drag goes mostly across the direction in which this scrolls, it is for the ScrollRect around it.
  const Vector2 drag = event.position - event.pressPosition;
  const float along = std::abs(vertical ? drag.y : drag.x), across = std::abs(vertical ? drag.x : drag.y);
  const bool scrollsBothWays = horizontal && vertical;
  const bool isForOuter = !scrollsBothWays && across > along && Owner().Parent();
  outer = isForOuter ? Owner().Parent()->GetInAncestors<ScrollRect>() : nullptr;
  if (outer) return outer->OnBeginDrag(event);

  dragging = true;
  pointerAtStart = View().ToLocal(event.position);
  contentAtStart = lastContentPosition = content->Position();
}

void ScrollRect::OnDrag(const PointerEvent& event) {
  if (outer) return outer->OnDrag(event);
  if (!dragging || !Enabled()) return;
  const Vector2 dragged = View().ToLocal(event.position) - pointerAtStart;
  const Vector2 wanted = contentAtStart + Vector2{horizontal ? dragged.x : 0, vertical ? dragged.y : 0};
  const Vector2 end = Clamped(wanted);  // the same, unless it is beyond the end
  const Vector2 beyond = wanted - end;
  const Rect view = ViewBounds();
  content->SetPosition(end + Vector2{Resisted(beyond.x, view.width), Resisted(beyond.y, view.height)});
}

void ScrollRect::OnEndDrag(const PointerEvent& event) {
  if (const Ref<ScrollRect> other = std::exchange(outer, {})) return other->OnEndDrag(event);
  dragging = false;
  waitsToSnap = snaps;
}

void ScrollRect::OnWheel(const PointerEvent& event) {
  if (!Enabled()) return;
  // Turned away from the player, the wheel scrolls back to the start. So the content moves down, or to the right.
  const Vector2 direction = vertical ? Vector2{0, -event.wheel} : Vector2{event.wheel, 0};
  if (snaps) {
    snapTarget = PositionOfNearestElement(direction);
  } else {
    Move(direction * wheelStep);
    ClampToBounds();
  }
}

// Every frame

void ScrollRect::OnLateUpdate() {
  const float seconds = Time::RealDelta();
  if (seconds > 0) Step(seconds);
  NotifyMoved();
}

void ScrollRect::Step(float seconds) {
  if (dragging) {
    const Vector2 dragVelocity = (content->Position() - lastContentPosition) / seconds;
    velocity = Lerp(velocity, dragVelocity, seconds * 10);
  } else {
    SpringBack(seconds);
    Drift(seconds);
    Snap(seconds);
  }
  lastContentPosition = content->Position();
}

void ScrollRect::SpringBack(float seconds) {
  const Vector2 toEnd = Clamped(content->Position()) - content->Position();
  if (LengthSquared(toEnd) <= 0.01f) return;
  Move(toEnd * Approach(seconds));
  if (toEnd.x != 0) velocity.x = 0;
  if (toEnd.y != 0) velocity.y = 0;
}

void ScrollRect::Drift(float seconds) {
  velocity *= std::pow(damping, seconds);
  if (Length(velocity) < negligible) velocity = {};
  if (velocity != Vector2{}) Move(velocity * seconds);
}

void ScrollRect::Snap(float seconds) {
  if (waitsToSnap && Length(velocity) < snappingSpeed) {
    waitsToSnap = false;
    velocity = {};
    snapTarget = PositionOfNearestElement();
  }
  if (!snapTarget) return;

  const Vector2 remaining = *snapTarget - content->Position();
  if (Length(remaining) >= negligible) return Move(remaining * Approach(seconds));
  content->SetPosition(*snapTarget);
  snapTarget.reset();
}

void ScrollRect::NotifyMoved() {
  const Vector2 now = Position();
  const Rect view = ViewBounds(), all = ContentBounds();
  if (horizontalBar) horizontalBar->SetLength(view.width / std::max(all.width, 1.0f));
  if (verticalBar) verticalBar->SetLength(view.height / std::max(all.height, 1.0f));
  if (now == reportedPosition) return;
  reportedPosition = now;
  if (horizontalBar) horizontalBar->SetValue(now.x);
  if (verticalBar) verticalBar->SetValue(now.y);
  OnChange.RaiseSafely(now);
}

}  // namespace engine
