/*
 * Computes where elements are on demand instead of relying on an earlier layout pass. A query
 * locates the element first, which asks its parent for its rectangle and so works its way up to
 * the outermost canvas. The results are the cached `local` rectangle and the object's position.
 * Blend() separately smooths the transform used for painting.
 */
#include "engine/ui/Element.h"

#include "engine/scene/Description.h"
#include "engine/ui/Canvas.h"

namespace engine {

void Element::Describe(Description<Element>& d) {
  FIELDS(anchorMin, anchorMax, pivot, size, preferred, flexible, inLayout, colour, takesPresses);
  d.AddField("place", &Element::position);
}

// Position

void Element::Locate() const {
  const Canvas* canvas = Owner().Get<Canvas>();
  if (canvas && canvas->IsOutermost())
    local = canvas->Area();
  else
    LocateIn(ParentRect());
}

// An element wins over a canvas on the same object. Its Local() locates it in turn, so the
// ancestors are corrected before this element. Without either above it, the rectangle is empty.
Rect Element::ParentRect() const {
  for (const Object* object = Owner().Parent(); object; object = object->Parent()) {
    if (const Element* element = object->Get<Element>()) return element->Local();
    if (const Canvas* canvas = object->Get<Canvas>()) return canvas->Area();
  }
  return {};
}

void Element::LocateIn(const Rect& parentRect) const {
  // In a parent 200 wide, anchors at 0 and 1 with a size of -20 give a width of 180; with the
  // pivot at 0.5, `local` starts at -90.
  const Vector2 area = parentRect.Size() * (anchorMax - anchorMin);
  const Vector2 fullSize = area + size;
  const Rect newLocal{-fullSize.x * pivot.x, -fullSize.y * pivot.y, fullSize.x, fullSize.y};
  if (newLocal != local) {
    local = newLocal;
    Owner().InvalidateLayout();  // its children and siblings were arranged for the old size
  }

  // If the anchors differ, the pivot is attached to the point between them that is at the same fraction of their area.
  const Vector2 anchor = anchorMin + (anchorMax - anchorMin) * pivot;
  const Vector2 place = parentRect.Min() + parentRect.Size() * anchor + position;
  const Vector3 oldPlace = Owner().LocalPosition();
  const Vector3 newPlace{place.x, place.y, oldPlace.z};
  if (newPlace != oldPlace) Owner().SetLocalPosition(newPlace);
}

const Rect& Element::Local() const {
  if (!isPainting) Locate();
  return local;
}

std::array<Vector3, 4> Element::Corners() const {
  const Rect& r = Local();
  const Matrix& toWorld = Owner().ToWorld();
  return {toWorld.TransformPoint({r.x, r.y, 0}), toWorld.TransformPoint({r.x, r.MaxY(), 0}),
          toWorld.TransformPoint({r.MaxX(), r.MaxY(), 0}), toWorld.TransformPoint({r.MaxX(), r.y, 0})};
}

Rect Element::LocalIn(const Element& other) const {
  // Must come before ToLocal(), because locating the other element may move its object.
  other.Locate();
  const Matrix toOther = other.Owner().ToLocal();
  // The result is the box around all four corners, so it is larger than the element if that is
  // rotated relative to the other.
  Vector2 min{1e9f, 1e9f}, max{-1e9f, -1e9f};
  for (Vector3 corner : Corners()) {
    const Vector3 point = toOther.TransformPoint(corner);
    min = {std::min(min.x, point.x), std::min(min.y, point.y)};
    max = {std::max(max.x, point.x), std::max(max.y, point.y)};
  }
  return {min.x, min.y, max.x - min.x, max.y - min.y};
}

Vector2 Element::ToLocal(Vector2 screen) const {
  Locate();
  const Vector3 point = Owner().ToLocal().TransformPoint({screen.x, screen.y, 0});
  return {point.x, point.y};
}

bool Element::Contains(Vector2 screen) const {
  const Vector2 point = ToLocal(screen);
  return local.Contains(point);
}

// Painting

Matrix Element::Blend(const Matrix& now, float progress) {
  // The previous transform is replaced only when a new frame begins; further paints just update
  // the end of the blend.
  if (blend.BeginFrame()) previousTransform = latestTransform;
  latestTransform = now;
  constexpr float longestStep = 150;  // canvas units in one world frame; whatever moves further has jumped
  const bool hasJumped = Length(now.Position() - previousTransform.Position()) > longestStep;
  const float fraction = blend.Fraction(progress);
  // A jump is shown at once, so that an element moved by 200 units doesn't slide across the
  // screen.
  return hasJumped || fraction == 1 ? now : Lerp(previousTransform, now, fraction);
}

}  // namespace engine
