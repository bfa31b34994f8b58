#include "engine/ui/Element.h"

#include "engine/scene/Description.h"
#include "engine/ui/Canvas.h"

namespace engine {

void Element::Describe(Description<Element>& d) {
  FIELDS(anchorMin, anchorMax, pivot, place, size, preferred, flexible, inLayout, colour, takesPresses);
}

// Position

Rect Element::Above() const {
  for (const Object* object = Owner().Parent(); object; object = object->Parent()) {
    if (const Element* element = object->Get<Element>()) return element->Local();
    if (const Canvas* canvas = object->Get<Canvas>()) return canvas->Area();
  }
  return {};
}

const Rect& Element::Settle(const Rect& above) const {
  const Vector2 whole = above.Size();
  const Vector2 own = whole * (anchorMax - anchorMin) + size;
  const Rect before = std::exchange(local, {-own.x * pivot.x, -own.y * pivot.y, own.x, own.y});
  if (!(local == before)) Owner().Unsettle();  // the parent's layout may have used the old size
  const Vector2 anchor = above.Min() + whole * (anchorMin + (anchorMax - anchorMin) * pivot);

  // The object itself was moved: keep it there.
  const Vector3 now = Owner().LocalPosition();
  if (settled && !(now == laid)) place = Vector2{now.x, now.y} - anchor;
  laid = {anchor.x + place.x, anchor.y + place.y, now.z};
  settled = true;
  if (!(now == laid)) Owner().SetLocalPosition(laid);
  return local;
}

Vector2 Element::Place() const {
  Local();
  return place;
}

void Element::SetPlace(Vector2 value) {
  Local();
  Change(place, value);
}

const Rect& Element::Local() const {
  const Canvas* own = Owner().Get<Canvas>();
  if (own && own->IsOutermost()) return local = own->Area();
  return Settle(Above());
}

std::array<Vector3, 4> Element::Corners() const {
  const Rect& r = Local();
  const Matrix& toWorld = Owner().ToWorld();
  return {toWorld.Point({r.x, r.y, 0}), toWorld.Point({r.x, r.MaxY(), 0}), toWorld.Point({r.MaxX(), r.MaxY(), 0}),
          toWorld.Point({r.MaxX(), r.y, 0})};
}

Rect Element::LocalIn(const Element& other) const {
  other.Local();
  const Matrix toOther = other.Owner().ToLocal();
  Vector2 min{1e9f, 1e9f}, max{-1e9f, -1e9f};
  for (Vector3 corner : Corners()) {
    const Vector3 point = toOther.Point(corner);
    min = {std::min(min.x, point.x), std::min(min.y, point.y)};
    max = {std::max(max.x, point.x), std::max(max.y, point.y)};
  }
  return {min.x, min.y, max.x - min.x, max.y - min.y};
}

Vector2 Element::ToLocal(Vector2 screen) const {
  Local();
  const Vector3 point = Owner().ToLocal().Point({screen.x, screen.y, 0});
  return {point.x, point.y};
}

bool Element::Contains(Vector2 screen) const {
  const Vector2 point = ToLocal(screen);
  return local.Contains(point);
}

}  // namespace engine
