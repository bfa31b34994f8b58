#include "engine/ui/Element.h"

#include "engine/scene/Description.h"
#include "engine/ui/Canvas.h"

namespace engine {

void Element::Describe(Description<Element>& d) {
  FIELDS(anchorMin, anchorMax, pivot, place, size, preferred, flexible, inLayout, colour, takesPresses);
}

// Position

Rect Element::ParentRect() const {
  for (const Object* object = Owner().Parent(); object; object = object->Parent()) {
    if (const Element* element = object->Get<Element>()) return element->Local();
    if (const Canvas* canvas = object->Get<Canvas>()) return canvas->Area();
  }
  return {};
}

const Rect& Element::UpdateRect(const Rect& parentRect) const {
  const Vector2 parentSize = parentRect.Size();
  const Vector2 ownSize = parentSize * (anchorMax - anchorMin) + size;
  const Rect oldRect = std::exchange(local, {-ownSize.x * pivot.x, -ownSize.y * pivot.y, ownSize.x, ownSize.y});
  if (local != oldRect) Owner().InvalidateLayout();  // the parent's layout may have used the old size
  const Vector2 anchor = parentRect.Min() + parentSize * (anchorMin + (anchorMax - anchorMin) * pivot);

  // The object itself was moved: keep it there.
  const Vector3 position = Owner().LocalPosition();
  if (laidOut && position != lastPosition) place = Vector2{position.x, position.y} - anchor;
  lastPosition = {anchor.x + place.x, anchor.y + place.y, position.z};
  laidOut = true;
  if (position != lastPosition) Owner().SetLocalPosition(lastPosition);
  return local;
}

Vector2 Element::Position() const {
  Local();
  return place;
}

void Element::SetPosition(Vector2 value) {
  Local();
  Change(place, value);
}

const Rect& Element::Local() const {
  const Canvas* canvas = Owner().Get<Canvas>();
  if (canvas && canvas->IsOutermost()) return local = canvas->Area();
  return UpdateRect(ParentRect());
}

std::array<Vector3, 4> Element::Corners() const {
  const Rect& r = Local();
  const Matrix& toWorld = Owner().ToWorld();
  return {toWorld.TransformPoint({r.x, r.y, 0}), toWorld.TransformPoint({r.x, r.MaxY(), 0}),
          toWorld.TransformPoint({r.MaxX(), r.MaxY(), 0}), toWorld.TransformPoint({r.MaxX(), r.y, 0})};
}

Rect Element::LocalIn(const Element& other) const {
  other.Local();
  const Matrix toOther = other.Owner().ToLocal();
  Vector2 min{1e9f, 1e9f}, max{-1e9f, -1e9f};
  for (Vector3 corner : Corners()) {
    const Vector3 point = toOther.TransformPoint(corner);
    min = {std::min(min.x, point.x), std::min(min.y, point.y)};
    max = {std::max(max.x, point.x), std::max(max.y, point.y)};
  }
  return {min.x, min.y, max.x - min.x, max.y - min.y};
}

Vector2 Element::ToLocal(Vector2 screen) const {
  Local();
  const Vector3 point = Owner().ToLocal().TransformPoint({screen.x, screen.y, 0});
  return {point.x, point.y};
}

bool Element::Contains(Vector2 screen) const {
  const Vector2 point = ToLocal(screen);
  return local.Contains(point);
}

}  // namespace engine
