#pragma once
#include "engine/ui/Bar.h"
#include "engine/ui/Button.h"

namespace engine {

// A value that the player sets by dragging a handle along the element.
class Slider : public Pressable, public DragHandler {
 public:
  static void Describe(Description<Slider>& d);

  float Value() const { return value; }  // 0 to 1
  void SetValue(float newValue);         // clamps the value; notifies listeners if it has changed
  Event<float> onMoved;

  void OnEnable() override { UpdateDisplay(); }
  void OnPointerDown(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;

 protected:
  virtual void UpdateDisplay();  // moves the handle, and fills the bar
  // Both positions are fractions of the track, so 0.5 is in its middle.
  float PositionOnTrack(Vector2 screen) const;
  virtual float ValueAt(float position) const { return position; }

  Ref<Element> handle;  // optional, as is the Bar on the same object
  bool vertical = false;
  float value = 0;

 private:
  void MoveTo(Vector2 screen);

  Action onChange;
};

// A slider whose handle is as long as the visible fraction of the content. Players can grab the handle anywhere without
// moving it. If they press next to it, its middle moves there. The bar hides itself while everything is visible.
class ScrollBar : public Slider {
 public:
  static void Describe(Description<ScrollBar>& d);
  void OnPointerDown(const PointerEvent& event) override;
  void Show(float newValue, float visibleFraction);  // doesn't notify listeners: only the player scrolls with the bar

 protected:
  void UpdateDisplay() override;
  float ValueAt(float position) const override;

 private:
  float HandleStart() const { return Value() * (1 - length); }

  // Fractions of the track
  float length = 0.2f;  // of the handle
  float grip = 0;       // from the start of the handle to where the player holds it
};

}  // namespace engine
