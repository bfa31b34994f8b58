#include "engine/ui/ScrollRect.h"

#include "engine/core/Time.h"
#include "engine/scene/Description.h"

namespace engine {

namespace {

constexpr float wheelStep = 60, springRate = 12;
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
  constexpr float fractionAtFirst = 0.55f;
  return (1 - 1 / (std::abs(dragged) * fractionAtFirst / viewLength + 1)) * viewLength * Sign(dragged);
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
  Move(MovementWithoutGap({}));
  velocity = snapDistance = {};
}

// The movement closest to `wanted` after which there is no gap between the content and an edge of the view.
Vector2 ScrollRect::MovementWithoutGap(Vector2 wanted) const {
  const Rect view = ViewBounds(), all = ContentBounds();
  // How far to move so that an edge of the content is at the same edge of the view.
  const float toLeft = view.x - all.x, toRight = view.MaxX() - all.MaxX();
  const float toTop = view.MaxY() - all.MaxY(), toBottom = view.y - all.y;

  // Content that is smaller than the view always leaves a gap. It is aligned to the top left.
  const float x = all.width > view.width ? Clamp(wanted.x, toRight, toLeft) : toLeft;
  const float y = all.height > view.height ? Clamp(wanted.y, toTop, toBottom) : toTop;
  return {horizontal ? x : 0, vertical ? y : 0};
}

// The movement after which the nearest element in this direction begins where the view does, at the top or the left. If
// the direction is 0, all elements count.
Vector2 ScrollRect::MovementToElement(Vector2 direction) const {
  const Rect view = ViewBounds();
  std::optional<Vector2> nearest;
  for (auto& child : content->Owner().Children()) {
    const Element* element = child->ActiveSelf() ? child->Get<Element>() : nullptr;
    if (!element) continue;
    const Rect bounds = element->LocalIn(View());
    const Vector2 toStart = vertical ? Vector2{0, view.MaxY() - bounds.MaxY()} : Vector2{view.x - bounds.x, 0};
    const Vector2 movement = MovementWithoutGap(toStart);  // the last elements can't get there

    const bool isInDirection = direction == Vector2{} || Dot(movement, direction) >= negligible;
    const bool isNearest = !nearest || Length(movement) < Length(*nearest);
    if (isInDirection && isNearest) nearest = movement;
  }
  return nearest.value_or(Vector2{});
}

// Input

void ScrollRect::OnPossibleDrag(const PointerEvent&) {
  velocity = snapDistance = {};
}

void ScrollRect::OnBeginDrag(const PointerEvent& event) {
  if (!Enabled()) return;
  outer = {};
  const bool canFollow = CanFollow(event.position - event.pressPosition);
  if (!canFollow && Owner().Parent()) outer = Owner().Parent()->GetInAncestors<ScrollRect>();
  if (outer) return outer->OnBeginDrag(event);

  dragging = true;
  dragStart = View().ToLocal(event.position);
  dragStartContentPosition = lastContentPosition = content->Position();
}

// If this only scrolls in one direction, it can't follow a drag that goes mostly across.
bool ScrollRect::CanFollow(Vector2 drag) const {
  if (horizontal == vertical) return true;
  return vertical ? std::abs(drag.y) >= std::abs(drag.x) : std::abs(drag.x) >= std::abs(drag.y);
}

void ScrollRect::OnDrag(const PointerEvent& event) {
  if (outer) return outer->OnDrag(event);
  if (!dragging || !Enabled()) return;
  const Vector2 offset = View().ToLocal(event.position) - dragStart;
  content->SetPosition(dragStartContentPosition + Vector2{horizontal ? offset.x : 0, vertical ? offset.y : 0});

  // That may be beyond its end. If so, move it back to the end, and from there only as far as the resistance allows.
  const Vector2 toEnd = MovementWithoutGap({});
  const Rect view = ViewBounds();
  const Vector2 beyondEnd{-Resisted(toEnd.x, view.width), -Resisted(toEnd.y, view.height)};
  Move(toEnd + beyondEnd);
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
    snapDistance = MovementToElement(direction);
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
    // Content that snaps already moves to an element, which is never beyond the end. Both together would go too far.
    if (snapDistance == Vector2{}) SpringBack(seconds);
    Drift(seconds);
    Snap(seconds);
  }
  lastContentPosition = content->Position();
}

void ScrollRect::SpringBack(float seconds) {
  const Vector2 toEnd = MovementWithoutGap({});
  if (LengthSquared(toEnd) <= 0.01f) return;
  Move(toEnd * (1 - std::exp(-springRate * seconds)));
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
    snapDistance = MovementToElement({});
  }
  if (snapDistance == Vector2{}) return;
  const bool isNearlyThere = Length(snapDistance) < negligible;
  const Vector2 step = isNearlyThere ? snapDistance : snapDistance * (1 - std::exp(-springRate * seconds));
  Move(step);
  snapDistance -= step;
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
