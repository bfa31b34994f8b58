#include "engine/ui/ScrollRect.h"

#include "engine/core/Time.h"
#include "engine/scene/Description.h"

namespace engine {

namespace {

constexpr float wheelStep = 60, springRate = 12;
constexpr float negligible = 1;       // smaller speeds and distances count as 0
constexpr float snappingSpeed = 300;  // below this speed, released content moves to the nearest element
constexpr float damping = 0.135f;     // the fraction of the velocity that is left after a second

// The fraction of the hidden length that comes before the view.
float FractionBefore(float viewMin, float viewLength, float contentMin, float contentLength) {
  const float hidden = contentLength - viewLength;
  if (hidden <= 0) return viewMin > contentMin ? 1.0f : 0.0f;
  return (viewMin - contentMin) / hidden;
}

// Beyond its end, the content follows the pointer less and less.
float Resisted(float beyond, float viewLength) {
  return (1 - 1 / (std::abs(beyond) * 0.55f / viewLength + 1)) * viewLength * Sign(beyond);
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

Vector2 ScrollRect::Position() const {
  const Rect view = ViewBounds(), contentBounds = ContentBounds();
  return {FractionBefore(view.x, view.width, contentBounds.x, contentBounds.width),
          FractionBefore(view.y, view.height, contentBounds.y, contentBounds.height)};
}

void ScrollRect::SetPosition(Vector2 value) {
  const Rect view = ViewBounds(), contentBounds = ContentBounds();
  const Vector2 hidden{std::max(0.0f, contentBounds.width - view.width),
                       std::max(0.0f, contentBounds.height - view.height)};
  const Vector2 target = view.Min() - value * hidden;
  Move({hidden.x > 0 ? target.x - contentBounds.x : 0, hidden.y > 0 ? target.y - contentBounds.y : 0});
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
  Move(Overscroll());
  velocity = snapDistance = {};
}

// Content smaller than the view is aligned to the top left.
Vector2 ScrollRect::Overscroll() const {
  const Rect view = ViewBounds(), contentBounds = ContentBounds();
  Vector2 gap;
  if (contentBounds.x > view.x || contentBounds.width <= view.width)
    gap.x = view.x - contentBounds.x;
  else if (contentBounds.MaxX() < view.MaxX())
    gap.x = view.MaxX() - contentBounds.MaxX();
  if (contentBounds.MaxY() < view.MaxY() || contentBounds.height <= view.height)
    gap.y = view.MaxY() - contentBounds.MaxY();
  else if (contentBounds.y > view.y)
    gap.y = view.y - contentBounds.y;
  return {horizontal ? gap.x : 0, vertical ? gap.y : 0};
}

Vector2 ScrollRect::DistanceToSnap(float direction) const {
  const Rect view = ViewBounds(), contentBounds = ContentBounds();
  const float atStart = vertical ? view.MaxY() - contentBounds.MaxY() : view.x - contentBounds.x;
  const float atEnd = vertical ? view.y - contentBounds.y : view.MaxX() - contentBounds.MaxX();
  std::optional<float> nearest;
  for (auto& child : content->Owner().Children()) {
    const Element* element = child->ActiveSelf() ? child->Get<Element>() : nullptr;
    if (!element) continue;
    const Rect rect = element->LocalIn(View());
    const float toElement = vertical ? view.MaxY() - rect.MaxY() : view.x - rect.x;
    const float offset = Clamp(toElement, std::min(atStart, atEnd), std::max(atStart, atEnd));
    if (direction != 0 && offset * direction < negligible) continue;
    if (!nearest || std::abs(offset) < std::abs(*nearest)) nearest = offset;
  }
  const float offset = nearest.value_or(0);
  return vertical ? Vector2{0, offset} : Vector2{offset, 0};
}

void ScrollRect::OnPossibleDrag(const PointerEvent&) {
  velocity = snapDistance = {};
}

void ScrollRect::OnBeginDrag(const PointerEvent& event) {
  if (!Enabled()) return;
  const Vector2 moved = event.position - event.pressPosition;
  const float along = std::abs(vertical ? moved.y : moved.x), across = std::abs(vertical ? moved.x : moved.y);
  const bool isAcross = horizontal != vertical && across > along;
  outer = isAcross && Owner().Parent() ? Owner().Parent()->GetInAncestors<ScrollRect>() : nullptr;
  if (outer) return outer->OnBeginDrag(event);
  dragging = true;
  dragStart = View().ToLocal(event.position);
  dragStartContentPosition = lastContentPosition = content->Position();
}

void ScrollRect::OnDrag(const PointerEvent& event) {
  if (outer) return outer->OnDrag(event);
  if (!dragging || !Enabled()) return;
  const Vector2 offset = View().ToLocal(event.position) - dragStart;
  content->SetPosition(dragStartContentPosition + Vector2{horizontal ? offset.x : 0, vertical ? offset.y : 0});
  const Vector2 gap = Overscroll();
  const Rect view = ViewBounds();
  Move({gap.x - Resisted(gap.x, view.width), gap.y - Resisted(gap.y, view.height)});
}

void ScrollRect::OnEndDrag(const PointerEvent& event) {
  if (const Ref<ScrollRect> other = std::exchange(outer, {})) return other->OnEndDrag(event);
  dragging = false;
  settling = snaps;
}

void ScrollRect::OnWheel(const PointerEvent& event) {
  if (!Enabled()) return;
  if (snaps) {
    snapDistance = DistanceToSnap(vertical ? -event.wheel : event.wheel);
    return;
  }
  Move(vertical ? Vector2{0, -event.wheel * wheelStep} : Vector2{event.wheel * wheelStep, 0});
  ClampToBounds();
}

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
    const Vector2 gap = Overscroll();
    if (LengthSquared(gap) > 0.01f) {
      Move(gap * (1 - std::exp(-springRate * seconds)));
      velocity = {gap.x != 0 ? 0 : velocity.x, gap.y != 0 ? 0 : velocity.y};
    }
    velocity *= std::pow(damping, seconds);
    if (Length(velocity) < negligible) velocity = {};
    if (velocity != Vector2{}) Move(velocity * seconds);
    Snap(seconds);
  }
  lastContentPosition = content->Position();
}

void ScrollRect::Snap(float seconds) {
  if (settling && Length(velocity) < snappingSpeed) {
    settling = false;
    velocity = {};
    snapDistance = DistanceToSnap(0);
  }
  if (snapDistance == Vector2{}) return;
  const Vector2 step =
      Length(snapDistance) < negligible ? snapDistance : snapDistance * (1 - std::exp(-springRate * seconds));
  Move(step);
  snapDistance = snapDistance - step;
}

void ScrollRect::NotifyMoved() {
  const Vector2 now = Position();
  const Rect view = ViewBounds(), contentBounds = ContentBounds();
  if (horizontalBar) horizontalBar->SetLength(view.width / std::max(contentBounds.width, 1.0f));
  if (verticalBar) verticalBar->SetLength(view.height / std::max(contentBounds.height, 1.0f));
  if (now == reportedPosition) return;
  reportedPosition = now;
  if (horizontalBar) horizontalBar->SetValue(now.x);
  if (verticalBar) verticalBar->SetValue(now.y);
  OnChange.RaiseSafely(now);
}

}  // namespace engine
