#include "engine/ui/ScrollRect.h"

#include "engine/core/Time.h"
#include "engine/scene/Description.h"

namespace engine {

namespace {

constexpr float wheelStep = 60, springRate = 12, slowest = 1;
constexpr float snappingSpeed = 300;
constexpr float deceleration = 0.135f;  // the fraction of the velocity that is left after a second

// The fraction of the hidden length that comes before the view.
float ShareBefore(float viewMin, float viewLength, float contentMin, float contentLength) {
  const float hidden = contentLength - viewLength;
  return hidden <= 0 ? (viewMin > contentMin ? 1.0f : 0.0f) : (viewMin - contentMin) / hidden;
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
  const Rect view = ViewBounds(), whole = ContentBounds();
  return {ShareBefore(view.x, view.width, whole.x, whole.width),
          ShareBefore(view.y, view.height, whole.y, whole.height)};
}

void ScrollRect::SetPosition(Vector2 value) {
  const Rect view = ViewBounds(), whole = ContentBounds();
  const Vector2 hidden{std::max(0.0f, whole.width - view.width), std::max(0.0f, whole.height - view.height)};
  const Vector2 wanted = view.Min() - value * hidden;
  Move({hidden.x > 0 ? wanted.x - whole.x : 0, hidden.y > 0 ? wanted.y - whole.y : 0});
  Report();
}

void ScrollRect::Move(Vector2 way) {
  content->SetPlace(content->Place() + way);
}

void ScrollRect::BringIntoSight(const Rect& place) {
  const Rect view = ViewBounds();
  const Vector2 way{Clamp(place.x, view.x, view.MaxX() - place.width) - place.x,
                    Clamp(place.y, view.y, view.MaxY() - place.height) - place.y};
  Move({horizontal ? way.x : 0, vertical ? way.y : 0});
}

void ScrollRect::StayWithin() {
  Move(Gap());
  velocity = glide = {};
}

// Content smaller than the view is aligned to the top left.
Vector2 ScrollRect::Gap() const {
  const Rect view = ViewBounds(), whole = ContentBounds();
  Vector2 gap;
  if (whole.x > view.x || whole.width <= view.width)
    gap.x = view.x - whole.x;
  else if (whole.MaxX() < view.MaxX())
    gap.x = view.MaxX() - whole.MaxX();
  if (whole.MaxY() < view.MaxY() || whole.height <= view.height)
    gap.y = view.MaxY() - whole.MaxY();
  else if (whole.y > view.y)
    gap.y = view.y - whole.y;
  return {horizontal ? gap.x : 0, vertical ? gap.y : 0};
}

Vector2 ScrollRect::WayToElement(float direction) const {
  const Rect view = ViewBounds(), whole = ContentBounds();
  const float atStart = vertical ? view.MaxY() - whole.MaxY() : view.x - whole.x;
  const float atEnd = vertical ? view.y - whole.y : view.MaxX() - whole.MaxX();
  std::optional<float> nearest;
  for (auto& child : content->Owner().Children()) {
    const Element* element = child->ActiveSelf() ? child->Get<Element>() : nullptr;
    if (!element) continue;
    const Rect place = element->LocalIn(View());
    const float there = vertical ? view.MaxY() - place.MaxY() : view.x - place.x;
    const float way = Clamp(there, std::min(atStart, atEnd), std::max(atStart, atEnd));
    if (direction != 0 && way * direction < slowest) continue;
    if (!nearest || std::abs(way) < std::abs(*nearest)) nearest = way;
  }
  const float way = nearest.value_or(0);
  return vertical ? Vector2{0, way} : Vector2{way, 0};
}

void ScrollRect::OnPossibleDrag(const PointerEvent&) {
  velocity = glide = {};
}

void ScrollRect::OnBeginDrag(const PointerEvent& event) {
  if (!Enabled()) return;
  const Vector2 moved = event.position - event.pressPosition;
  const float along = std::abs(vertical ? moved.y : moved.x), across = std::abs(vertical ? moved.x : moved.y);
  const bool isAcross = horizontal != vertical && across > along;
  outer = isAcross && Owner().Parent() ? Owner().Parent()->GetAbove<ScrollRect>() : nullptr;
  if (outer) return outer->OnBeginDrag(event);
  dragging = true;
  dragStart = View().ToLocal(event.position);
  placeStart = last = content->Place();
}

void ScrollRect::OnDrag(const PointerEvent& event) {
  if (outer) return outer->OnDrag(event);
  if (!dragging || !Enabled()) return;
  const Vector2 way = View().ToLocal(event.position) - dragStart;
  content->SetPlace(placeStart + Vector2{horizontal ? way.x : 0, vertical ? way.y : 0});
  const Vector2 gap = Gap();
  const Rect view = ViewBounds();
  Move(gap);
  Move({-Resisted(gap.x, view.width), -Resisted(gap.y, view.height)});
}

void ScrollRect::OnEndDrag(const PointerEvent& event) {
  if (const Ref<ScrollRect> other = std::exchange(outer, {})) return other->OnEndDrag(event);
  dragging = false;
  settling = snaps;
}

void ScrollRect::OnWheel(const PointerEvent& event) {
  if (!Enabled()) return;
  if (snaps) {
    glide = WayToElement(vertical ? -event.wheel : event.wheel);
    return;
  }
  Move(vertical ? Vector2{0, -event.wheel * wheelStep} : Vector2{event.wheel * wheelStep, 0});
  StayWithin();
}

void ScrollRect::OnLateUpdate() {
  const float seconds = Time::RealDelta();
  if (seconds > 0) Step(seconds);
  Report();
}

void ScrollRect::Step(float seconds) {
  if (dragging) {
    const Vector2 now = (content->Place() - last) / seconds;
    velocity = Lerp(velocity, now, seconds * 10);
  } else {
    const Vector2 gap = Gap();
    if (LengthSquared(gap) > 0.01f) {
      Move(gap * (1 - std::exp(-springRate * seconds)));
      velocity = {gap.x != 0 ? 0 : velocity.x, gap.y != 0 ? 0 : velocity.y};
    }
    velocity *= std::pow(deceleration, seconds);
    if (Length(velocity) < slowest) velocity = {};
    if (!(velocity == Vector2{})) Move(velocity * seconds);
    Glide(seconds);
  }
  last = content->Place();
}

void ScrollRect::Glide(float seconds) {
  if (settling && Length(velocity) < snappingSpeed) {
    settling = false;
    velocity = {};
    glide = WayToElement(0);
  }
  if (glide == Vector2{}) return;
  const Vector2 step = Length(glide) < slowest ? glide : glide * (1 - std::exp(-springRate * seconds));
  Move(step);
  glide = glide - step;
}

void ScrollRect::Report() {
  const Vector2 now = Position();
  const Rect view = ViewBounds(), whole = ContentBounds();
  if (horizontalBar) horizontalBar->SetLength(view.width / std::max(whole.width, 1.0f));
  if (verticalBar) verticalBar->SetLength(view.height / std::max(whole.height, 1.0f));
  if (now == reported) return;
  reported = now;
  if (horizontalBar) horizontalBar->SetValue(now.x);
  if (verticalBar) verticalBar->SetValue(now.y);
  OnChange.RaiseEach(now);
}

}  // namespace engine
