#pragma once
#include <array>

#include "engine/core/FrameBlend.h"
#include "engine/core/Rect.h"
#include "engine/render/drawing/Painter.h"
#include "engine/scene/Object.h"

namespace engine {

// A rectangle of the interface, and the base class of everything that displays something in one.
//
// An element is placed relative to its parent, the nearest element or canvas above it. Usually, it is attached to a
// single point there, its anchor. `position`, which content calls `place`, is the distance from the anchor to the
// pivot, a point of the element. Anchor and pivot are given as fractions: (0, 0) is the bottom left corner, (1, 1) the
// top right. So this is a square of 50 units, whose top right corner is 10 units away from that of its parent:
//   anchorMin="1 1" anchorMax="1 1" pivot="1 1" size="50 50" place="-10 -10"
//
// If the two anchors differ, the element grows with its parent. It then covers the area between them, and `size` is how
// much larger it is than that area. So this fills its parent except for a margin of 10 units on each side:
//   anchorMin="0 0" anchorMax="1 1" size="-20 -20"
//
// An object has at most one element, which also moves the object to the right place. So always move the element, not
// its object.
class Element : public Component {
 public:
  static void Describe(Description<Element>& d);

  void SetAnchorMin(Vector2 value) { Change(anchorMin, value); }
  void SetAnchorMax(Vector2 value) { Change(anchorMax, value); }
  void SetAnchors(Vector2 both) {
    SetAnchorMin(both);
    SetAnchorMax(both);
  }
  Vector2 Pivot() const { return pivot; }
  void SetPivot(Vector2 value) { Change(pivot, value); }
  Vector2 Position() const { return position; }
  void SetPosition(Vector2 value) { Change(position, value); }
  Vector2 Size() const { return size; }
  void SetSize(Vector2 value) { Change(size, value); }

  // Change the size so that the whole element becomes this wide or high, even if its anchors differ.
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
  friend void UpdateLayout(Object& object, const Rect& parentRect);

  // Updates `local` and the position of the object. The parents may have changed since the last time, so every function
  // that says where the element is calls this first, which is why it is const.
  void Locate() const;
  void LocateIn(const Rect& parentRect) const;  // the same, if the rectangle of the parent is already known
  Rect ParentRect() const;

  // Returns the transform with which to paint it. `now` is where it really is; `progress` is that of FramePacer.
  Matrix Blend(const Matrix& now, float progress);

  Vector2 anchorMin{0.5f, 0.5f}, anchorMax{0.5f, 0.5f};
  Vector2 pivot{0.5f, 0.5f};
  Vector2 position;
  Vector2 size{100, 100};
  Vector2 preferred, flexible;
  bool inLayout = true;

  mutable Rect local;   // see Local()
  Rect lastParentRect;  // used by UpdateLayout, which skips elements whose parent hasn't changed
  bool greyedOut = false;
  bool isPainting = false;  // the layout is up to date then, so there is no need to locate the element again

  Matrix previousTransform, latestTransform;
  FrameBlend blend;
};

}  // namespace engine
