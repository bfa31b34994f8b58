#pragma once
#include "engine/ui/Bar.h"
#include "engine/ui/Button.h"

namespace engine {

// A value that is set by dragging a handle along its element.
class Slider : public Pressable, public DragHandler {
 public:
  static void Describe(Description<Slider>& d);

  float Value() const { return value; }  // 0 to 1
  void SetValue(float newValue);         // kept in that range; tells the listeners if that is new
  Event<float> OnChange;

  void OnEnable() override { Follow(); }
  void OnPointerDown(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;

 protected:
  virtual void Follow();  // brings what is seen to the value

  Ref<Element> handle;  // may be missing, as may the bar on its own object
  bool vertical = false;

 private:
  void MoveTo(Vector2 screen);

  float value = 0;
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
