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
// Dark steps also darken everything except the control, so that the player can't press anything else.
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
  void OnStep();  // a step has begun
  bool IsSummaryOver() const;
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
  float sinceChange = 0;               // real seconds since a step began, or a window opened or closed
  bool isDismissed = false;            // the player has closed the text of this step
};

}  // namespace tutorial
