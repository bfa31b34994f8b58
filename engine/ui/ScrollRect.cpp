#include "engine/ui/ScrollRect.h"

#include "engine/core/Time.h"
#include "engine/scene/Description.h"

namespace engine {

namespace {

constexpr float wheelStep = 60, springRate = 12;
constexpr float negligible = 1;       // smaller speeds and distances count as 0
constexpr float snappingSpeed = 300;  // below this speed, released content moves to the nearest element
constexpr float damping = 0.135f;     // the fraction of the velocity that is left after a second

// One dimension of a rectangle. Content is read from left to right and from the top down, so that is how it is
// measured: `start` is the left or the top, and always less than `end`.
struct Span {
  float start, end, length;
};

Span HorizontalSpan(const Rect& rect) {
  return {rect.x, rect.MaxX(), rect.width};
}
Span VerticalSpan(const Rect& rect) {
  return {-rect.MaxY(), -rect.y, rect.height};
}

// How far the content must move to fill the view. Content that is smaller than the view is aligned to its start.
float Gap(Span view, Span content) {
  const bool isSmaller = content.length <= view.length;
  if (isSmaller || content.start > view.start) return view.start - content.start;
  if (content.end < view.end) return view.end - content.end;
  return 0;
}

// The fraction of the hidden length that comes before the view. If nothing is hidden, it says on which side of the view
// the content sticks out.
float FractionBefore(float viewMin, float viewLength, float contentMin, float contentLength) {
  const float hidden = contentLength - viewLength;
  if (hidden <= 0) return viewMin > contentMin ? 1.0f : 0.0f;
  return (viewMin - contentMin) / hidden;
}

// Beyond its end, the content follows the pointer less and less. However far that moves, this is less than the view.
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

Vector2 ScrollRect::Overscroll() const {
  const Rect view = ViewBounds(), contentBounds = ContentBounds();
  Vector2 gap;
  if (horizontal) gap.x = Gap(HorizontalSpan(view), HorizontalSpan(contentBounds));
  if (vertical) gap.y = -Gap(VerticalSpan(view), VerticalSpan(contentBounds));
  return gap;
}

Vector2 ScrollRect::DistanceToSnap(float direction) const {
  const auto spanOf = [this](const Rect& rect) { return vertical ? VerticalSpan(rect) : HorizontalSpan(rect); };
  const Span view = spanOf(ViewBounds()), all = spanOf(ContentBounds());
  // The content may not move further than this, or it would no longer fill the view.
  const float toFirst = view.start - all.start, toLast = view.end - all.end;

  std::optional<float> nearest;
  for (auto& child : content->Owner().Children()) {
    const Element* element = child->ActiveSelf() ? child->Get<Element>() : nullptr;
    if (!element) continue;
    const float toElement = view.start - spanOf(element->LocalIn(View())).start;
    const float distance = Clamp(toElement, std::min(toFirst, toLast), std::max(toFirst, toLast));
    const bool isOnOtherSide = direction != 0 && distance * direction < negligible;
    if (isOnOtherSide) continue;
    if (!nearest || std::abs(distance) < std::abs(*nearest)) nearest = distance;
  }
  const float distance = nearest.value_or(0);
  return vertical ? Vector2{0, -distance} : Vector2{distance, 0};
}

void ScrollRect::OnPossibleDrag(const PointerEvent&) {
  velocity = snapDistance = {};
}

void ScrollRect::OnBeginDrag(const PointerEvent& event) {
  if (!Enabled()) return;
  const Vector2 moved = event.position - event.pressPosition;
  const bool isMostlyVertical = std::abs(moved.y) > std::abs(moved.x);
  const bool isMostlyHorizontal = std::abs(moved.x) > std::abs(moved.y);
  const bool scrollsOnlyOneWay = horizontal != vertical;
  const bool isForOuter = scrollsOnlyOneWay && (vertical ? isMostlyHorizontal : isMostlyVertical);
  outer = isForOuter && Owner().Parent() ? Owner().Parent()->GetInAncestors<ScrollRect>() : nullptr;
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

  // Where it would leave a gap, move it back by most of the gap.
  const Vector2 gap = Overscroll();
  const Rect view = ViewBounds();
  Move({gap.x - Resisted(gap.x, view.width), gap.y - Resisted(gap.y, view.height)});
}

void ScrollRect::OnEndDrag(const PointerEvent& event) {
  if (const Ref<ScrollRect> other = std::exchange(outer, {})) return other->OnEndDrag(event);
  dragging = false;
  waitsToSnap = snaps;
}

void ScrollRect::OnWheel(const PointerEvent& event) {
  if (!Enabled()) return;
  if (snaps) {
    snapDistance = DistanceToSnap(event.wheel);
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
    Drift(seconds);
    SnapToElement(seconds);
  }
  lastContentPosition = content->Position();
}

void ScrollRect::Drift(float seconds) {
  const Vector2 gap = Overscroll();
  if (LengthSquared(gap) > 0.01f) {
    Move(gap * (1 - std::exp(-springRate * seconds)));  // springs back
    if (gap.x != 0) velocity.x = 0;
    if (gap.y != 0) velocity.y = 0;
  }
  velocity *= std::pow(damping, seconds);
  if (Length(velocity) < negligible) velocity = {};
  if (velocity != Vector2{}) Move(velocity * seconds);
}

void ScrollRect::SnapToElement(float seconds) {
  if (waitsToSnap && Length(velocity) < snappingSpeed) {
    waitsToSnap = false;
    velocity = {};
    snapDistance = DistanceToSnap(0);
  }
  if (snapDistance == Vector2{}) return;
  const bool isNearlyThere = Length(snapDistance) < negligible;
  const Vector2 step = isNearlyThere ? snapDistance : snapDistance * (1 - std::exp(-springRate * seconds));
  Move(step);
  snapDistance -= step;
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
