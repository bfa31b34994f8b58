#pragma once
#include "engine/ui/ScrollArea.h"
#include "engine/ui/Slider.h"

namespace engine {

// Lets the player scroll content that is larger than its view, by dragging or with the wheel. If two are nested, a drag
// moves the one that can scroll in that direction.
//
// While the player drags the content, it follows the pointer. It can be dragged beyond its end, but resists. Released,
// it springs back from there. Otherwise, it drifts on and gets slower.
//
// Content that `snaps` only stops where one of its elements begins. After a drag, this is the nearest element once the
// content has become slow enough. The wheel moves it on to the next element.
class ScrollRect : public Component, public DragHandler, public WheelHandler {
 public:
  static void Describe(Description<ScrollRect>& d);

  Element& Content() const { return *content; }
  Element& View() const { return viewport ? *viewport : Owner().Need<Element>(); }

  // How far the content is scrolled: (0, 0) shows its bottom left, (1, 1) its top right.
  Vector2 Fraction() const { return Area().Fraction(); }
  void ScrollTo(Vector2 fraction);
  Event<Vector2> OnChange;                // with the new fraction
  void ScrollIntoView(const Rect& rect);  // in the view's space
  void ScrollIntoView(const Element& element) { ScrollIntoView(element.LocalIn(View())); }
  void ClampToBounds();  // stops the content, and moves it back immediately if it is beyond its end

  void OnEnable() override;
  void OnLateUpdate() override;
  void OnPossibleDrag(const PointerEvent&) override;
  void OnBeginDrag(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;
  void OnEndDrag(const PointerEvent& event) override;
  void OnWheel(const PointerEvent& event) override;

 private:
  ScrollArea Area() const;  // in the view's space
  Vector2 AlongScrolledAxes(Vector2 movement) const;
  void Move(Vector2 movement);  // moves the content
  Vector2 WithoutGap(Vector2 movement) const;
  void SnapToNearestElement(Vector2 direction = {});

  void Step(float seconds);
  void SpringBack(float seconds);
  void Drift(float seconds);
  void Snap(float seconds);
  void NotifyMoved();

  Ref<Element> content, viewport;
  Ref<ScrollBar> horizontalBar, verticalBar;
  Connection horizontalMoved, verticalMoved;
  bool horizontal = true, vertical = true;
  Vector2 reportedFraction;

  // Dragging
  bool dragging = false;
  Vector2 pointerAtStart, contentAtStart;  // positions when the drag began
  Ref<ScrollRect> outer;                   // the one around this, if it handles the current drag instead

  Vector2 velocity;             // canvas units per second; measured during the drag
  Vector2 lastContentPosition;  // in the last frame, to measure the velocity

  // After a drag, the content goes through these phases. If it `snaps`, the wheel starts with the second one.
  enum class Phase {
    Drifting,  // moves on with `velocity`, and gets slower
    Snapping,  // only if it `snaps`: moves to `snapTarget`, where one of its elements begins
    Resting,
  };
  Phase phase = Phase::Resting;
  bool snaps = false;
  Vector2 snapTarget;  // position of the content; only valid while it is snapping
};

}  // namespace engine
