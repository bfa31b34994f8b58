#pragma once
#include "engine/ui/Element.h"

namespace ui {
class GuiManager;
}

namespace tutorial {

class Darkness;
class FingerView;
class MascotView;
struct Step;

// Displays the current step of the tutorial. A hand points at the control that the player should press, and the moth
// explains what to do. Both are hidden as long as the player can't press the control, because they are on another
// screen or because a window covers it.
//
// Dark steps also darken everything except the control, so that the player can't press anything else. As long as they
// can't press the control either, everything is dark. If that takes too long, the darkness ends, so that they can find
// the way to it.
//
// Many lessons end with a summary. The whole screen is dark, and the moth sums up what the player has learned. When
// they press anything, or after a few seconds, the hero goes back into battle.
class TutorialCanvas : public engine::Component {
 public:
  static void Describe(engine::Description<TutorialCanvas>& d);
  void OnCreate() override;
  void OnLateUpdate() override;

  const engine::Object* Target() const { return target.Get(); }
  void Dismiss();  // closes the moth's text

 private:
  ui::GuiManager& Gui() const;
  void BeginStep();
  void HandleWindow();  // one has opened or closed
  bool IsSummaryOver() const;
  void EndSummary();
  engine::Object* FindTarget(const Step& step);
  void Show(const Step& step);
  void Hide();  // while the player is asked whether to quit the game
  void ShowFinger(const Step& step);
  bool NeedsDarkness(const Step& step) const;
  void ShowDarkness(const Step& step);
  bool NeedsText(const Step& step) const;
  void ShowText(const Step& step);
  engine::Rect AreaOf(const engine::Object* control) const;

  engine::Ref<engine::Element> screen;
  engine::Ref<Darkness> darkness;
  engine::Ref<FingerView> finger;
  engine::Ref<MascotView> mascot;

  engine::Ref<engine::Object> target;  // the step's control; null while the player can't press it
  bool isDismissed = false;            // the player has closed the text of this step
  // In real seconds. The control may still be about to appear if a step has just begun, or a window opened or closed.
  float sinceChange = 0;
  float summaryTime = 0;  // how long the summary has been shown
};

}  // namespace tutorial
