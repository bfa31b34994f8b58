#pragma once
#include "engine/ui/Bar.h"
#include "engine/ui/Button.h"

namespace engine {

// A value that is set by dragging a handle along its element.
class Slider : public Pressable, public DragHandler {
 public:
  static void Describe(Description<Slider>& d);

  float Lowest() const { return lowest; }
  float Highest() const { return highest; }
  float Value() const { return value; }
  void SetRange(float newLowest, float newHighest);
  void SetValue(float newValue);  // kept in the range; tells the listeners if that is new
  Event<float> OnChange;

  void OnEnable() override { Follow(); }
  void OnPointerDown(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;

 protected:
  virtual void Follow();  // brings what is seen to the value
  float Share() const { return InverseLerp(lowest, highest, value); }

  Ref<Element> handle;  // may be missing, as may the bar on its own object
  bool vertical = false;

 private:
  void MoveTo(Vector2 screen);

  float lowest = 0, highest = 1, value = 0;
  Action onChange;
};

// A slider whose handle is as long as the share that can be seen. It hides while that is everything.
class ScrollBar : public Slider {
 public:
  static void Describe(Description<ScrollBar>& d);
  void SetLength(float share);

 protected:
  void Follow() override;

 private:
  float length = 0.2f;
};

}  // namespace engine
