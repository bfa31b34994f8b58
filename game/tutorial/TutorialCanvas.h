#pragma once
#include "engine/ui/Element.h"

namespace tutorial {

class Darkness;
class FingerView;
class MascotView;
struct Step;

// Displays the current step of the tutorial. A hand points at the control that the player should press, and the moth
// explains what to do. Both are hidden as long as the player can't press the control, because they are on another
// screen or because a window covers it.
//
// Some steps also darken everything except the control, so that the player can't press anything else. Whenever such a
// step begins, or a window opens or closes, this starts:
//
//   until 0.35 s   Everything is dark, even the control. This stops double taps.
//   until 0.6 s    As soon as the control has appeared, it can be pressed. Everything else stays dark.
//   after that     If the control still can't be pressed, the player is on another screen. The darkness disappears, so
//                  that they can find the way back.
class TutorialCanvas : public engine::Component {
 public:
  static void Describe(engine::Description<TutorialCanvas>& d);
  void OnCreate() override;
  void OnLateUpdate() override;

  const engine::Object* Target() const { return target.Get(); }
  void Dismiss();  // closes the moth's text

 private:
  void OnStep();
  void EndSummary();
  void FindTarget(const Step& step);
  void SetControl(engine::Object* object);
  bool IsUncovered(const engine::Object& object) const;

  void Show(const Step& step);
  void ShowDarkness(const Step& step, const engine::Rect& hole);
  void ShowText(const Step& step, const engine::Rect& targetRect);
  bool IsWindowOpen() const;
  engine::Rect RectOf(const engine::Object& object) const;

  engine::Ref<engine::Element> screen;
  engine::Ref<Darkness> darkness;
  engine::Ref<FingerView> finger;
  engine::Ref<MascotView> mascot;

  engine::Ref<engine::Object> control;  // the step's control; null while it isn't on screen
  engine::Ref<engine::Object> target;   // the same; null while the player can't press it
  engine::Connection click;
  float sinceChange = 0;  // real seconds since the step began, or since a window opened or closed
  bool isDismissed = false;
};

}  // namespace tutorial
