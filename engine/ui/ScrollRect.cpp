#include "engine/ui/ScrollRect.h"

#include <optional>

#include "engine/core/Time.h"
#include "engine/scene/Description.h"

namespace engine {

namespace {

constexpr float wheelStep = 60;
constexpr float negligible = 1;       // smaller speeds and distances count as 0
constexpr float snappingSpeed = 300;  // below this speed, released content moves to the nearest element
constexpr float damping = 0.135f;     // the fraction of the velocity that is left after a second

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

ScrollArea ScrollRect::Area() const {
  return {.view = View().Local(), .content = content->LocalIn(View())};
}

Vector2 ScrollRect::AlongScrolledAxes(Vector2 movement) const {
  return {horizontal ? movement.x : 0, vertical ? movement.y : 0};
}

void ScrollRect::Move(Vector2 movement) {
  content->SetPosition(content->Position() + movement);
}

void ScrollRect::ScrollTo(Vector2 fraction) {
  Move(Area().MovementTo(fraction));
  NotifyMoved();
}

void ScrollRect::ScrollIntoView(const Rect& rect) {
  Move(AlongScrolledAxes(Area().MovementToShow(rect)));
}

void ScrollRect::ClampToBounds() {
  Move(WithoutGap({}));
  velocity = {};
  phase = Phase::Resting;
}

// Corrects a movement that would take the content beyond its end: it then stops exactly there. If the content already
// is beyond its end, even a movement of 0 becomes the way back.
Vector2 ScrollRect::WithoutGap(Vector2 movement) const {
  ScrollArea area = Area();
  area.content.x += movement.x;
  area.content.y += movement.y;
  return movement + AlongScrolledAxes(area.MovementToCloseGaps());
}

// Lets the content move until the nearest element begins where the view does: at the top, or if the content only
// scrolls sideways, at the left. With a direction, the content only moves that way.
void ScrollRect::SnapToNearestElement(Vector2 direction) {
  const Rect view = View().Local();
  std::optional<Vector2> shortestMovement;
  for (auto& child : content->Owner().Children()) {
    const Element* element = child->ActiveSelf() ? child->Get<Element>() : nullptr;
    if (!element) continue;
    const Rect bounds = element->LocalIn(View());
    const Vector2 toStart = vertical ? Vector2{0, view.MaxY() - bounds.MaxY()} : Vector2{view.x - bounds.x, 0};
    const Vector2 movement = WithoutGap(toStart);  // the last elements can't get to the start of the view

    const bool isInDirection = direction == Vector2{} || Dot(movement, direction) >= negligible;
    const bool isNearest = !shortestMovement || Length(movement) < Length(*shortestMovement);
    if (isInDirection && isNearest) shortestMovement = movement;
  }
  snapTarget = content->Position() + shortestMovement.value_or(Vector2{});
  phase = Phase::Snapping;
  velocity = {};
}

// Input

void ScrollRect::OnPossibleDrag(const PointerEvent&) {
  velocity = {};  // content that snaps still moves to an element, in case the press is only a click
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
  const Vector2 movement = contentAtStart + AlongScrolledAxes(dragged) - content->Position();
  const Vector2 upToEnd = WithoutGap(movement);
  const Vector2 beyondEnd = movement - upToEnd;  // usually 0
  const Vector2 viewSize = View().Local().Size();
  Move(upToEnd + Vector2{Resisted(beyondEnd.x, viewSize.x), Resisted(beyondEnd.y, viewSize.y)});
}

void ScrollRect::OnEndDrag(const PointerEvent& event) {
  if (const Ref<ScrollRect> other = std::exchange(outer, {})) return other->OnEndDrag(event);
  dragging = false;
  phase = Phase::Drifting;
}

void ScrollRect::OnWheel(const PointerEvent& event) {
  if (!Enabled()) return;
  // Turned away from the player, the wheel scrolls back to the start. So the content moves down, or to the right.
  const Vector2 direction = vertical ? Vector2{0, -event.wheel} : Vector2{event.wheel, 0};
  if (snaps) {
    SnapToNearestElement(direction);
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
    SpringBack(seconds);  // in every phase, because content may also be beyond its end after it became shorter
    if (phase == Phase::Drifting) Drift(seconds);
    if (phase == Phase::Snapping) Snap(seconds);
  }
  lastContentPosition = content->Position();
}

void ScrollRect::SpringBack(float seconds) {
  const Vector2 toEnd = WithoutGap({});
  const bool isBeyondEnd = LengthSquared(toEnd) > 0.01f;
  if (!isBeyondEnd) return;
  Move(toEnd * Approach(seconds));
  // It no longer drifts along this axis.
  if (toEnd.x != 0) velocity.x = 0;
  if (toEnd.y != 0) velocity.y = 0;
}

void ScrollRect::Drift(float seconds) {
  velocity *= std::pow(damping, seconds);
  const float speed = Length(velocity);
  if (speed >= negligible) Move(velocity * seconds);

  if (snaps && speed < snappingSpeed) {
    SnapToNearestElement();
  } else if (speed < negligible) {
    velocity = {};
    phase = Phase::Resting;
  }
}

void ScrollRect::Snap(float seconds) {
  const Vector2 remaining = snapTarget - content->Position();
  if (Length(remaining) >= negligible) return Move(remaining * Approach(seconds));
  content->SetPosition(snapTarget);
  phase = Phase::Resting;
}

void ScrollRect::NotifyMoved() {
  const ScrollArea area = Area();
  if (horizontalBar) horizontalBar->SetLength(area.view.width / std::max(area.content.width, 1.0f));
  if (verticalBar) verticalBar->SetLength(area.view.height / std::max(area.content.height, 1.0f));

  const Vector2 now = area.Fraction();
  if (now == reportedFraction) return;
  reportedFraction = now;
  // The bars call ScrollTo with their new value, which calls this function again. By then, there is nothing to report.
  if (horizontalBar) horizontalBar->SetValue(now.x);
  if (verticalBar) verticalBar->SetValue(now.y);
  OnChange.RaiseSafely(now);
}

}  // namespace engine
