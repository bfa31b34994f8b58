#pragma once
#include <array>
#include <optional>

#include "engine/core/Rect.h"
#include "engine/render/drawing/Painter.h"
#include "engine/scene/Object.h"

namespace engine {

class Layout;

// A rectangle of the interface, and the base class of everything that displays something in one.
//
// An element is placed relative to its parent, the nearest element or canvas above it, by these values:
// - Anchors: two points of the parent, as fractions of its size. They span an area.
// - Size: how much larger the element is than that area. Usually both anchors are the same point, so the area is empty
//   and this is simply the size of the element.
// - Pivot: the point of the element that stays where it is when the size changes, as a fraction of the size.
// - Position: how far the pivot is from the point at the same fraction of the area. Content calls it `place`.
// For example, this is a square whose top right corner is 10 units away from that of its parent:
//   anchorMin="1 1" anchorMax="1 1" pivot="1 1" size="50 50" place="-10 -10"
//
// An object has at most one element, which moves the object to the right place. If code moves the object itself, the
// element adopts that as its new position.
class Element : public Component {
 public:
  static void Describe(Description<Element>& d);

  Vector2 Position() const;
  Vector2 Size() const { return size; }
  void SetAnchorMin(Vector2 value) { Change(anchorMin, value); }
  void SetAnchorMax(Vector2 value) { Change(anchorMax, value); }
  void SetAnchors(Vector2 both) {
    SetAnchorMin(both);
    SetAnchorMax(both);
  }
  void SetPivot(Vector2 value) { Change(pivot, value); }
  void SetPosition(Vector2 value);
  void SetSize(Vector2 value) { Change(size, value); }

  // Set the size of the whole element, whatever the anchors are.
  void SetWidth(float value) { SetSize({size.x + value - Local().width, size.y}); }
  void SetHeight(float value) { SetSize({size.x, size.y + value - Local().height}); }

  // Where the element is. These are always up to date, even on inactive objects and before the first frame.
  const Rect& Local() const;               // with the origin at the pivot
  std::array<Vector3, 4> Corners() const;  // in world space: bottom left, top left, top right, bottom right
  Rect LocalIn(const Element& other) const;
  Vector2 ToLocal(Vector2 screen) const;
  bool Contains(Vector2 screen) const;

  // The size it requests from a layout; 0 means the size of its content. Flexible elements share any remaining space.
  Vector2 Preferred() const { return preferred; }
  Vector2 Flexible() const { return flexible; }
  bool InLayout() const { return inLayout; }  // false if the parent's layout ignores it
  void SetFlexible(Vector2 value) { Change(flexible, value); }

  Colour Tint() const { return colour; }
  void SetTint(Colour value) { colour = value; }
  void SetAlpha(float value) { colour.a = value; }

  // If false, presses go through to whatever is behind it.
  bool TakesPresses() const { return takesPresses; }
  void SetTakesPresses(bool value) { takesPresses = value; }

  // The size that its content needs; 0 if it fits any size.
  virtual Vector2 ContentSize() const { return {}; }
  // Paints it in its own space, whose origin is the pivot. Called every frame.
  virtual void Paint(Painter&) const {}

 protected:
  // Sets a value that affects the layout.
  template <class Value>
  void Change(Value& member, const Value& value) {
    if (member == value) return;
    member = value;
    Owner().InvalidateLayout();
  }
  bool IsGreyedOut() const { return greyedOut; }  // part of a disabled control; paint it accordingly

  Colour colour = colours::white;
  bool takesPresses = false;

 private:
  friend class Interface;
  friend class Layout;
  friend void UpdateLayout(Object& object, const Rect& parentRect);

  // Where an element is depends on its parents, and any of them may have changed. So it is calculated again for each
  // layout, and whenever somebody asks for it. That is why these functions are const.
  void Locate() const;
  void LocateIn(const Rect& parentRect) const;
  Rect ParentRect() const;
  void PutByLayout(Vector2 newPosition);

  Vector2 anchorMin{0.5f, 0.5f}, anchorMax{0.5f, 0.5f};
  Vector2 pivot{0.5f, 0.5f};
  mutable Vector2 position;
  Vector2 size{100, 100};
  Vector2 preferred, flexible;
  bool inLayout = true;

  mutable Rect local;  // see Local()
  // Where the element has put its object. If the object is somewhere else now, code has moved it.
  mutable std::optional<Vector3> lastObjectPosition;
  Rect lastParentRect;  // used by UpdateLayout, which skips elements whose parent hasn't changed
  bool greyedOut = false;
};

}  // namespace engine
