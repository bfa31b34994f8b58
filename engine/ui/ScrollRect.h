#pragma once
#include "engine/ui/Slider.h"

namespace engine {

// Lets the player move a content that is larger than what is seen of it, by dragging and with the wheel. Of two within
// each other, the one that can follow a drag does.
class ScrollRect : public Component, public DragHandler, public WheelHandler {
 public:
  static void Describe(Description<ScrollRect>& d);

  Element& Content() const { return *content; }
  Element& View() const { return viewport ? *viewport : Owner().Need<Element>(); }

  // In shares of what is hidden: 0 is the start, for y the bottom; 1 the end, for y the top. Values outside are taken.
  Vector2 Position() const;
  void SetPosition(Vector2 value);
  Event<Vector2> OnChange;
  void BringIntoSight(const Rect& place);  // in the view's lengths
  void BringIntoSight(const Element& element) { BringIntoSight(element.LocalIn(View())); }
  void StayWithin();  // at once, where the content would spring back by itself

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
  void Move(Vector2 way);  // of the content, in the view's lengths

  bool horizontal = true, vertical = true;

 private:
  Vector2 Gap() const;  // how far the content would have to move to fill the view
  // And until one of its elements begins where the view does: the nearest, or the next with a smaller or larger place.
  Vector2 WayToElement(float direction) const;
  void Step(float seconds);
  void Glide(float seconds);
  void Report();

  Ref<Element> content, viewport;
  Ref<ScrollBar> horizontalBar, verticalBar;
  Connection horizontalMoved, verticalMoved;

  Vector2 velocity;  // canvas units a second
  Vector2 last, reported;
  Vector2 dragStart, placeStart;
  bool dragging = false;
  Ref<ScrollRect> outer;  // follows the drag in place of this one

  bool snaps = false;     // comes to rest where an element begins
  bool settling = false;  // let go, and not yet slow enough for that
  Vector2 glide;          // the way that is left to there
};

}  // namespace engine
