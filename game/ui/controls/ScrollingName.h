#pragma once
#include "engine/ui/Label.h"
#include "engine/ui/PointerEvent.h"

namespace ui {

// A name typed by a player. If it's too long even in smaller letters, it scrolls: it pauses, runs off to the left and
// starts again. Holding it down makes it run faster.
class ScrollingName : public engine::Component, public engine::PressHandler {
 public:
  static void Describe(engine::Description<ScrollingName>& d);
  void OnEnable() override { Begin(); }
  void OnLateUpdate() override;
  void OnPointerDown(const engine::PointerEvent&) override { isHeld = true; }
  void OnPointerUp(const engine::PointerEvent&) override { isHeld = false; }

 private:
  void Begin();
  void Scroll(float textWidth);

  engine::Ref<engine::Label> text, next;  // `next` is a copy that follows `text`
  float distancePerSecond = 30, holdSpeedUp = 15;
  float scrolled = 0, pauseLeft = 0;  // distance covered in this round, and seconds left of the pause
  bool isHeld = false;
};

}  // namespace ui
