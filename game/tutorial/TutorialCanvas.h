#pragma once
#include "engine/input/Input.h"
#include "engine/ui/Element.h"
#include "engine/ui/Surprise.h"

namespace ui {
class GuiManager;
}

namespace tutorial {

class Darkness;
class FingerView;
class MascotView;

// Displays the current step of the tutorial. In most steps, the player has to press a control: a hand points at it, and
// the moth explains what to do. In dark steps, everything except the control is dark and can't be pressed. So if the
// control has no key of its own, Enter presses it.
//
// In each frame, this class looks for the control, chooses one of the `View`s, and shows that.
class TutorialCanvas : public engine::Component {
 public:
  static void Describe(engine::Description<TutorialCanvas>& d);
  void OnCreate() override;
  void OnUpdate() override;
  void OnLateUpdate() override;

  const engine::Object* Target() const { return target.Get(); }
  void Dismiss();  // closes the moth's text

 private:
  enum class View {
    // A hand points at the control. If the step has a text, the moth says it.
    Control,
    // The control of a dark step isn't there yet, but may be about to appear. Until then, everything is dark, so that
    // the player can't press anything else. If it takes too long, they see `Nothing`, and can find the way to it.
    Blackout,
    // The player is on another screen, or a window covers the control. Or the step has none, and only waits.
    Nothing,
    // The moth welcomes a new player, who is about to choose a hero.
    Greeting,
  };

  ui::GuiManager& Gui() const;
  bool IsPressedByEnter() const;
  void BeginStep();
  void HandleWindow();  // one has opened or closed
  void HideDuringQuestion();
  void UpdateTarget();
  View ChooseView() const;
  void Show(View view);
  void ShowDarkness(bool isShown);
  void ShowText(View view);
  engine::Rect AreaOf(const engine::Object* control) const;

  engine::Ref<engine::Element> screen;
  engine::Ref<Darkness> darkness;
  engine::Ref<FingerView> finger;
  engine::Ref<MascotView> mascot;

  engine::Ref<engine::Object> target;  // the step's control; null while the player can't press it
  bool isDismissed = false;            // the player has closed the text of this step
  engine::Surprise surprise;           // of a new step or window; Enter does nothing until the player has noticed it
  float sinceChange = 0;               // seconds since the step began, or since a window opened or closed
};

}  // namespace tutorial
