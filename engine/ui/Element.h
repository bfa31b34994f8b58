#pragma once
#include <array>

#include "engine/core/Rect.h"
#include "engine/render/drawing/Painter.h"
#include "engine/scene/Object.h"

namespace engine {

class Layout;

// A rectangle of the interface, and the base of all that shows something in one. It is fastened to the rectangle above:
// the anchors are two points in it, in shares of its size. The element spans what lies between them, enlarged by its
// own size, and its pivot stands `place` away from there. An object has one element; its position follows from it, and
// who moves the object moves the element.
class Element : public Component {
 public:
  static void Describe(Description<Element>& d);

  Vector2 Place() const;
  Vector2 Size() const { return size; }  // beyond what lies between the anchors
  void SetAnchorMin(Vector2 value) { Change(anchorMin, value); }
  void SetAnchorMax(Vector2 value) { Change(anchorMax, value); }
  void SetAnchors(Vector2 both) { SetAnchorMin(both), SetAnchorMax(both); }
  void SetPivot(Vector2 value) { Change(pivot, value); }
  void SetPlace(Vector2 value);
  void SetSize(Vector2 value) { Change(size, value); }

  // Whatever the anchors are.
  void SetWidth(float value) { SetSize({size.x + value - Local().width, size.y}); }
  void SetHeight(float value) { SetSize({size.x, size.y + value - Local().height}); }

  // Always right when asked, also on inactive objects and before the first frame.
  const Rect& Local() const;               // its origin is the pivot
  std::array<Vector3, 4> Corners() const;  // in the world: bottom left, top left, top right, bottom right
  Rect LocalIn(const Element& other) const;
  Vector2 ToLocal(Vector2 screen) const;
  bool Contains(Vector2 screen) const;

  // The size that it would like to have in a layout; 0 leaves it to the element's content. What is left over is shared
  // among those that are flexible.
  Vector2 Preferred() const { return preferred; }
  Vector2 Flexible() const { return flexible; }
  bool InLayout() const { return inLayout; }  // false: the layout above leaves it alone
  void SetFlexible(Vector2 value) { Change(flexible, value); }

  Colour Tint() const { return colour; }
  void SetTint(Colour value) { colour = value; }
  void SetAlpha(float value) { colour.a = value; }

  // Without this a press reaches what lies behind.
  bool TakesPresses() const { return takesPresses; }
  void SetTakesPresses(bool value) { takesPresses = value; }

  // What it has to show needs this much; 0 if it fits into any size.
  virtual Vector2 ContentSize() const { return {}; }
  // Shows it in its own space, whose origin is the pivot. Called for each picture.
  virtual void Paint(Painter&) const {}

 protected:
  // Sets what the layout depends on.
  template <class Value>
  void Change(Value& member, const Value& value) {
    if (member == value) return;
    member = value;
    Owner().Unsettle();
  }
  bool Off() const { return off; }  // belongs to a control that does not answer: paint it so

  Colour colour = colours::white;
  bool takesPresses = false;

 private:
  friend class Interface;
  friend class Layout;
  friend void LayOut(Object& object, const Rect& above);
  const Rect& Settle(const Rect& above) const;
  Rect Above() const;

  Vector2 anchorMin{0.5f, 0.5f}, anchorMax{0.5f, 0.5f}, pivot{0.5f, 0.5f};
  mutable Vector2 place;
  Vector2 size{100, 100};
  Vector2 preferred, flexible;
  bool inLayout = true;

  mutable Rect local;
  mutable Vector3 laid;  // where the object was put
  Rect laidIn;           // the rectangle above at the last layout
  mutable bool settled = false;
  bool off = false;
};

}  // namespace engine
