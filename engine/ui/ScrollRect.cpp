#include "engine/ui/ScrollRect.h"

#include "engine/core/Time.h"
#include "engine/scene/Description.h"

namespace engine {

namespace {

constexpr float wheelStep = 60;
constexpr float negligible = 1;       // smaller speeds and distances count as 0
constexpr float snappingSpeed = 300;  // below this speed, released content moves to the nearest element
constexpr float damping = 0.135f;     // the fraction of the velocity that is left after a second

// How far the content is scrolled along one axis: 0 shows its left or bottom end, 1 the other end.
float FractionAlong(float viewMin, float viewLength, float contentMin, float contentLength) {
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
    horizontalMoved = horizontalBar->OnChange.Connect([this](float x) { ScrollTo({x, Fraction().y}); });
  }
  if (verticalBar) verticalMoved = verticalBar->OnChange.Connect([this](float y) { ScrollTo({Fraction().x, y}); });
}

// Moving the content

Vector2 ScrollRect::Fraction() const {
  const Rect view = ViewBounds(), all = ContentBounds();
  return {FractionAlong(view.x, view.width, all.x, all.width), FractionAlong(view.y, view.height, all.y, all.height)};
}

void ScrollRect::ScrollTo(Vector2 fraction) {
  const Rect view = ViewBounds(), all = ContentBounds();
  const Vector2 hidden{std::max(0.0f, all.width - view.width), std::max(0.0f, all.height - view.height)};
  const Vector2 newCorner = view.Min() - fraction * hidden;  // of the content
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
  content->SetPosition(WithoutGap(content->Position()));
  StopMoving();
}

void ScrollRect::StopMoving() {
  velocity = {};
  snapTarget.reset();
}

// Returns the nearest position of the content at which it leaves no gap at any edge of the view.
Vector2 ScrollRect::WithoutGap(Vector2 contentPosition) const {
  const Rect view = ViewBounds(), all = ContentBounds();
  const Vector2 now = content->Position();
  // Where the content has to be so that its left edge is at the left edge of the view, and so on.
  const float alignedLeft = now.x + (view.x - all.x), alignedRight = now.x + (view.MaxX() - all.MaxX());
  const float alignedTop = now.y + (view.MaxY() - all.MaxY()), alignedBottom = now.y + (view.y - all.y);

  // Content that is larger than the view can be anywhere in between. To show its right end, it has to move to the left.
  // So `alignedRight` is the lowest x, and in the same way, `alignedTop` is the lowest y.
  // Content that is smaller than the view always leaves a gap. It is aligned to the top left.
  Vector2 result = contentPosition;
  if (horizontal) result.x = all.width > view.width ? Clamp(result.x, alignedRight, alignedLeft) : alignedLeft;
  if (vertical) result.y = all.height > view.height ? Clamp(result.y, alignedTop, alignedBottom) : alignedTop;
  return result;
}

// Returns the position of the content at which the nearest element begins where the view does, at the top or the left.
// Only counts elements in this direction, unless it is 0.
Vector2 ScrollRect::PositionOfNearestElement(Vector2 direction) const {
  const Rect view = ViewBounds();
  const Vector2 now = content->Position();
  std::optional<Vector2> shortestMovement;
  for (auto& child : content->Owner().Children()) {
    const Element* element = child->ActiveSelf() ? child->Get<Element>() : nullptr;
    if (!element) continue;
    const Rect bounds = element->LocalIn(View());
    const Vector2 toStart = vertical ? Vector2{0, view.MaxY() - bounds.MaxY()} : Vector2{view.x - bounds.x, 0};
    const Vector2 movement = WithoutGap(now + toStart) - now;  // the last elements can't get to the start of the view

    const bool isInDirection = direction == Vector2{} || Dot(movement, direction) >= negligible;
    const bool isNearest = !shortestMovement || Length(movement) < Length(*shortestMovement);
    if (isInDirection && isNearest) shortestMovement = movement;
  }
  return now + shortestMovement.value_or(Vector2{});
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
  const Vector2 end = WithoutGap(wanted);  // the same, unless it is beyond the end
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
    SpringBack(seconds);  // if it is beyond its end; it then no longer drifts in that direction
    Drift(seconds);
    Snap(seconds);  // once it drifts slowly enough
  }
  lastContentPosition = content->Position();
}

void ScrollRect::SpringBack(float seconds) {
  const Vector2 toEnd = WithoutGap(content->Position()) - content->Position();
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
  const Vector2 now = Fraction();
  const Rect view = ViewBounds(), all = ContentBounds();
  if (horizontalBar) horizontalBar->SetLength(view.width / std::max(all.width, 1.0f));
  if (verticalBar) verticalBar->SetLength(view.height / std::max(all.height, 1.0f));

  if (now == reportedFraction) return;
  reportedFraction = now;
  // The bars call ScrollTo with their new value, which calls this function again. By then, there is nothing to report.
  if (horizontalBar) horizontalBar->SetValue(now.x);
  if (verticalBar) verticalBar->SetValue(now.y);
  OnChange.RaiseSafely(now);
}

}  // namespace engine
