#pragma once
#include "engine/ui/Label.h"
#include "engine/ui/PointerEvent.h"

namespace ui {

// A name that a player has typed. Too long for its place, even in smaller letters, it rests and then runs past it to
// the left, again and again; whoever holds it makes it run faster. One that fits stands still.
class RunningLine : public engine::Component, public engine::PressHandler {
 public:
  static void Describe(engine::Description<RunningLine>& d);
  void OnEnable() override { Begin(); }
  void OnLateUpdate() override;
  void OnPointerDown(const engine::PointerEvent&) override { isHeld = true; }
  void OnPointerUp(const engine::PointerEvent&) override { isHeld = false; }

 private:
  void Begin();
  void Run(float length);

  engine::Ref<engine::Label> text, next;  // the same once more, which follows it
  float distancePerSecond = 30, holdSpeedUp = 15;
  float way = 0, rest = 0;  // of this round; seconds
  bool isHeld = false;
};

}  // namespace ui
