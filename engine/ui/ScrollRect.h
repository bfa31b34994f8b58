#pragma once
#include "engine/ui/Slider.h"

namespace engine {

// Lets the player scroll content that is larger than its view, by dragging or with the wheel. If two are nested, a drag
// moves the one that can scroll in that direction.
class ScrollRect : public Component, public DragHandler, public WheelHandler {
 public:
  static void Describe(Description<ScrollRect>& d);

  Element& Content() const { return *content; }
  Element& View() const { return viewport ? *viewport : Owner().Need<Element>(); }

  // The fraction of the hidden part that comes before the view: 0 is the start (left or bottom), 1 is the end (right or
  // top). Values outside this range are accepted.
  Vector2 Position() const;
  void SetPosition(Vector2 value);
  Event<Vector2> OnChange;
  void ScrollIntoView(const Rect& rect);  // in the view's space
  void ScrollIntoView(const Element& element) { ScrollIntoView(element.LocalIn(View())); }
  void ClampToBounds();  // moves overscrolled content back immediately; by default, it springs back

  void OnEnable() override;
  void OnLateUpdate() override;
  void OnPossibleDrag(const PointerEvent&) override;
  void OnBeginDrag(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;
  void OnEndDrag(const PointerEvent& event) override;
  void OnWheel(const PointerEvent& event) override;

 protected:
  Rect ViewBounds() const { return View().Local(); }
  Rect ContentBounds() const { return content->LocalIn(View()); }
  void Move(Vector2 offset);  // moves the content, in the view's units

  bool horizontal = true, vertical = true;

 private:
  Vector2 Overscroll() const;  // how far the content must move to fill the view
  // How far the content must move so that one of its elements begins where the view does. That is the nearest element
  // if `direction` is 0. Otherwise, it is the next one before (above 0) or after (below 0) the current position.
  Vector2 DistanceToSnap(float direction) const;
  void Step(float seconds);
  void Drift(float seconds);
  void SnapToElement(float seconds);
  void NotifyMoved();

  Ref<Element> content, viewport;
  Ref<ScrollBar> horizontalBar, verticalBar;
  Connection horizontalMoved, verticalMoved;

  // While dragging, the content follows the pointer. Released content drifts on and gets slower.
  bool dragging = false;
  Vector2 velocity;  // canvas units per second
  Vector2 lastContentPosition, reportedPosition;
  Vector2 dragStart, dragStartContentPosition;
  Ref<ScrollRect> outer;  // handles the current drag instead of this one

  // If the content snaps, it only stops where an element begins. Once it drifts slowly enough, it moves to that
  // element.
  bool snaps = false;
  bool waitsToSnap = false;  // was released, but is still too fast
  Vector2 snapDistance;      // still to go
};

}  // namespace engine
