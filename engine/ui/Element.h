#pragma once
#include <array>

#include "engine/core/Rect.h"
#include "engine/render/drawing/Painter.h"
#include "engine/scene/Object.h"

namespace engine {

class Layout;

// A rectangle of the interface, and the base class of everything that displays something in one. It is anchored to its
// parent, which is the nearest element or canvas above it: the anchors are two points there, as fractions of the
// parent's size. The element covers the area between them, enlarged by its own size and moved by its position, which
// content calls `place`. An object has at most one element, which determines the object's position. Moving the object
// also moves the element.
class Element : public Component {
 public:
  static void Describe(Description<Element>& d);

  Vector2 Position() const;              // relative to the anchors
  Vector2 Size() const { return size; }  // in addition to the area between the anchors
  void SetAnchorMin(Vector2 value) { Change(anchorMin, value); }
  void SetAnchorMax(Vector2 value) { Change(anchorMax, value); }
  void SetAnchors(Vector2 both) {
    SetAnchorMin(both);
    SetAnchorMax(both);
  }
  void SetPivot(Vector2 value) { Change(pivot, value); }
  void SetPosition(Vector2 value);
  void SetSize(Vector2 value) { Change(size, value); }

  // Set the actual size, whatever the anchors are.
  void SetWidth(float value) { SetSize({size.x + value - Local().width, size.y}); }
  void SetHeight(float value) { SetSize({size.x, size.y + value - Local().height}); }

  // Always up to date, even on inactive objects and before the first frame, because each of these updates the object's
  // position first.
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

  const Rect& UpdateRect(const Rect& parentRect) const;
  Rect ParentRect() const;

  Vector2 anchorMin{0.5f, 0.5f}, anchorMax{0.5f, 0.5f}, pivot{0.5f, 0.5f};
  mutable Vector2 place;
  Vector2 size{100, 100};
  Vector2 preferred, flexible;
  bool inLayout = true;

  mutable Rect local;
  mutable Vector3 lastPosition;  // the position last given to the object
  Rect lastParentRect;           // the parent's rectangle at the last layout
  mutable bool laidOut = false;
  bool greyedOut = false;
};

}  // namespace engine
