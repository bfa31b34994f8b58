#pragma once
#include "engine/ui/Element.h"

namespace tutorial {

class Darkness;
class FingerView;
class MascotView;
struct Step;

// Displays the current step of the tutorial: darkness around the one control to press, a hand that points at it, and
// the moth, which explains what to do.
//
// Every frame, the canvas looks for the step's control and checks whether the player could press it. As long as they
// can't, because they are on another screen or a window covers the control, hand and text are hidden. The darkness
// follows this schedule, which starts again whenever a step begins or a window opens or closes:
//
//   until 0.35 s   Everything is dark, and nothing can be pressed. This stops double taps.
//   until 0.6 s    The control can be pressed as soon as it has appeared. Everything else stays dark.
//   after that     If the control still can't be pressed, the player is on another screen. The darkness disappears, so
//                  that they can find the way back.
class TutorialCanvas : public engine::Component {
 public:
  static void Describe(engine::Description<TutorialCanvas>& d);
  void OnCreate() override;
  void OnLateUpdate() override;

  const engine::Object* Target() const;  // the control that the player should press now; null if they can't
  void Dismiss();                        // closes the moth's text

 private:
  void OnStep();
  void UpdateSummary();
  void UpdateControl(const Step& step);
  void SetControl(engine::Object* object);  // null if there is none on screen
  bool CanPress(const engine::Object& object) const;

  void Show(const Step& step);
  bool IsDark(const Step& step) const;
  bool Speaks(const Step& step) const;
  void Speak(const Step& step, const engine::Rect& targetRect);
  bool IsWindowOpen() const;
  engine::Rect RectOf(const engine::Object& object) const;

  engine::Ref<engine::Element> screen;
  engine::Ref<Darkness> darkness;
  engine::Ref<FingerView> finger;
  engine::Ref<MascotView> mascot;

  engine::Ref<engine::Object> control;  // the step's control; null if it isn't on screen
  bool isControlReady = false;          // whether the player can press it
  engine::Connection click;
  float sinceChange = 0;  // real seconds since the step began, or since a window opened or closed
  bool isDismissed = false;
};

}  // namespace tutorial
