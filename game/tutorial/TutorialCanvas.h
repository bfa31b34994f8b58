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
// Every frame, the canvas looks for the step's control and checks whether the player could press it. Only then is the
// control its target, and darkness, hand and text are shown. They disappear while the player is on another screen or a
// window covers the control.
class TutorialCanvas : public engine::Component {
 public:
  static void Describe(engine::Description<TutorialCanvas>& d);
  void OnCreate() override;
  void OnLateUpdate() override;

  const engine::Object* Target() const { return target.Get(); }  // the control to press now; may be null
  void Dismiss();                                                // closes the moth's text

 private:
  void OnStep();
  void UpdateSummary();
  void UpdateControl(const Step& step);
  void UpdateTarget(const Step& step);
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

  engine::Ref<engine::Object> control;  // the step's control, whether or not it can be pressed
  engine::Ref<engine::Object> target;   // the same control while it can be pressed, otherwise null
  engine::Connection click;
  float sinceChange = 0;  // real seconds since the step began, or since a window opened or closed
  bool isDismissed = false;
};

}  // namespace tutorial
