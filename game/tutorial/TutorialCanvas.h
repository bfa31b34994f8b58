#pragma once
#include "engine/ui/Element.h"
#include "game/tutorial/StepControl.h"

namespace tutorial {

class Darkness;
class FingerView;
class MascotView;

// Displays the current step of the tutorial. A hand points at the control that the player should press, and the moth
// explains what to do. Both are hidden as long as the player can't press the control, because they are on another
// screen or because a window covers it.
//
// Some steps also darken everything except the control, so that the player can't press anything else. `Phase` says how
// that begins.
class TutorialCanvas : public engine::Component {
 public:
  static void Describe(engine::Description<TutorialCanvas>& d);
  void OnCreate() override;
  void OnLateUpdate() override;

  const engine::Object* Target() const { return target.Get(); }  // the control; null while the player can't press it
  void Dismiss();                                                // closes the moth's text

 private:
  // Starts again whenever a step begins, or a window opens or closes.
  enum class Phase {
    BlockDoubleTap,  // for 0.35 s: everything is dark, even the control
    WaitForControl,  // until 0.6 s: the control can be pressed as soon as it has appeared
    Settled,         // if it still can't be pressed, the darkness disappears, so that the player can find the way to it
  };
  Phase CurrentPhase() const;

  void OnStep();
  void UpdateSummary();
  void Show(const Step& step);
  void ShowDarkness(const Step& step);
  void ShowText(const Step& step);
  bool FitsScreen(const Step& step) const;
  bool IsWindowOpen() const;
  engine::Rect TargetRect() const;

  engine::Ref<engine::Element> screen;
  engine::Ref<Darkness> darkness;
  engine::Ref<FingerView> finger;
  engine::Ref<MascotView> mascot;

  StepControl control;
  engine::Ref<engine::Object> target;
  float sinceChange = 0;     // real seconds in which no step has begun, and no window has opened or closed
  bool isDismissed = false;  // the player has closed the text of this step
};

}  // namespace tutorial
