#pragma once
#include "engine/ui/Slider.h"

namespace engine {

// Lets the player scroll content that is longer than its view, by dragging or with the wheel. Each ScrollRect scrolls
// in one direction only: down, or to the right if `vertical` is false.
//
// The position is how much of the content is hidden before the start of the view, which is its top or its left edge. So
// content of 500 units in a view of 200 can be scrolled from 0 to 300.
//
// If the player drags the content beyond its end, it resists, and springs back when it is released. Content that
// `snaps` only stops where one of its elements begins. The wheel then moves it by one element.
class ScrollRect : public Component, public DragHandler, public WheelHandler {
 public:
  static void Describe(Description<ScrollRect>& d);

  Element& Content() const { return *content; }
  Element& View() const { return viewport ? *viewport : Owner().Need<Element>(); }

  float Position() const;
  float Fraction() const;  // 0 at the start, 1 if the end is visible
  void ScrollTo(float fraction);
  void ScrollIntoView(const Rect& rect);  // in the view's space
  void ScrollIntoView(const Element& element) { ScrollIntoView(element.LocalIn(View())); }
  void ClampToBounds();  // stops the content, and moves it back immediately if it is beyond its end
  Event<> onChange;      // it has been scrolled

  void OnEnable() override;
  void OnLateUpdate() override;
  void OnPossibleDrag(const PointerEvent&) override;
  void OnBeginDrag(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;
  void OnEndDrag(const PointerEvent& event) override;
  void OnWheel(const PointerEvent& event) override;

 private:
  // In the direction of scrolling
  float LengthOf(const Rect& rect) const { return vertical ? rect.height : rect.width; }
  float DistanceFromStart(const Rect& rect) const;  // from the start of the view to that of a rect in its space
  float EndPosition() const;                        // the end of the content is visible from here on
  void SetPosition(float position);
  void Stop();  // unless the player is dragging it

  bool IsForOuter(const PointerEvent& drag) const;
  float PointerPosition(const PointerEvent& event) const;

  void Step(float seconds);
  void Drift(float seconds);
  void Approach(float target, float seconds);
  void SnapToNearestElement(float direction = 0);
  void UpdateBar(float fraction);

  Ref<Element> content, viewport;
  Ref<ScrollBar> horizontalBar, verticalBar;  // at most the one for its direction
  bool vertical = true;                       // if false, it scrolls to the right
  bool snaps = false;

  enum class Phase {
    Resting,
    Dragging,  // follows the pointer
    Drifting,  // was released: moves on with `velocity`, and gets slower
    Snapping,  // moves to `snapTarget`, where one of its elements begins
  };
  Phase phase = Phase::Resting;
  float positionAtStart = 0, pointerAtStart = 0;  // when the drag began
  float velocity = 0;                             // in canvas units per second; measured while dragging
  float snapTarget = 0;
  Ref<ScrollRect> outer;  // the one around this, if it handles the current drag instead

  float lastPosition = 0;  // in the last frame; only while dragging
  float lastFraction = 0;  // also in the last frame
  Connection barMoved;
};

}  // namespace engine
