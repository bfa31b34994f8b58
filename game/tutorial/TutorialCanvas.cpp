#include "game/tutorial/TutorialCanvas.h"

#include "engine/core/Time.h"
#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "engine/ui/Button.h"
#include "engine/ui/Hotkey.h"
#include "engine/ui/Interface.h"
#include "engine/ui/PointerInput.h"
#include "game/app/App.h"
#include "game/app/Gates.h"
#include "game/model/Context.h"
#include "game/model/account/SavedGame.h"
#include "game/tutorial/Controls.h"
#include "game/tutorial/Darkness.h"
#include "game/tutorial/FingerView.h"
#include "game/tutorial/MascotView.h"
#include "game/tutorial/StepIds.h"
#include "game/tutorial/Tutorial.h"
#include "game/ui/common/Leaving.h"
#include "game/ui/windows/GuiManager.h"

namespace tutorial {

using engine::Element;
using engine::Object;

namespace {

Tutorial& TutorialService() {
  return app::App::Service<Tutorial>();
}

engine::Key OwnKeyOf(const Object& control) {
  const auto* hotkey = control.Get<engine::Hotkey>();
  return hotkey ? hotkey->GetKey() : engine::Key::None;
}

// Analytics treats the parts of the overlay like screens that open.
void SetShown(Object& part, bool value, std::string_view name) {
  if (value && !part.ActiveSelf())
    app::App::SavedGame().Context().analytics.ReportEvent("screen_opened", {{"screen_id", name}});
  part.SetActive(value);
}

}  // namespace

void TutorialCanvas::Describe(engine::Description<TutorialCanvas>& d) {
  FIELDS(screen, darkness, finger, mascot);
  FUNCTIONS(Dismiss);
}

void TutorialCanvas::OnCreate() {
  Listen(TutorialService().onStep, [this] { BeginStep(); });
  Listen(Gui().onWindow, [this](auto&&...) { HandleWindow(); });
  Listen(engine::Interface::Current().onPressed, [this](const Object& pressed) {
    if (&pressed == target.Get()) TutorialService().OnControlPressed();
  });
}

ui::GuiManager& TutorialCanvas::Gui() const {
  return *Owner().GetInAncestors<ui::GuiManager>();
}

bool TutorialCanvas::IsPressedByEnter() const {
  return target && TutorialService().CurrentStep().isDark && OwnKeyOf(*target) == engine::Key::None;
}

void TutorialCanvas::OnUpdate() {
  const bool isPressed = engine::Input::WentDown(engine::Key::Enter) && IsPressedByEnter();
  if (isPressed && !surprise.IsFresh()) engine::Click(*target);
}

// `OnLateUpdate` finds the new target and shows the step. But in a dark step, the player mustn't be able to press
// anything else in this frame, so everything is dark until then.
void TutorialCanvas::BeginStep() {
  target = {};  // if a press has begun this step, it doesn't count for its control as well
  isDismissed = false;
  surprise.Begin();
  sinceChange = 0;
  if (TutorialService().CurrentStep().isDark) Show(View::Blackout);
}

// The step's control may now be about to appear. As in `BeginStep`, a dark step can't wait for `OnLateUpdate`.
void TutorialCanvas::HandleWindow() {
  surprise.Begin();
  sinceChange = 0;
  if (!ui::IsAskedToQuit(Gui())) Show(ChooseView());
}

void TutorialCanvas::Dismiss() {
  isDismissed = true;
}

void TutorialCanvas::OnLateUpdate() {
  if (ui::IsAskedToQuit(Gui())) return HideDuringQuestion();
  sinceChange += engine::Time::RealDelta();
  UpdateTarget();
  Show(ChooseView());
}

// The lesson waits until the player has answered whether to quit. Their answer mustn't count as a press on the target.
void TutorialCanvas::HideDuringQuestion() {
  target = {};
  Show(View::Nothing);
}

void TutorialCanvas::UpdateTarget() {
  target = {};
  const std::string_view path = TutorialService().CurrentStep().control.path;
  Object* control = path.empty() ? nullptr : FindControl(path);
  if (!control) return;  // it's on another screen

  const auto* button = control->Get<engine::Button>();
  const bool isDisabled = button && !button->CanBePressed();
  if (isDisabled) return;

  // A window may cover the control. The darkness mustn't, so its hole moves there before we check.
  darkness->Surround(AreaOf(control));
  if (engine::Interface::Current().CanPress(*control)) target = *control;
}

TutorialCanvas::View TutorialCanvas::ChooseView() const {
  const Step& step = TutorialService().CurrentStep();
  if (target) return View::Control;

  constexpr float appearance = 0.6f;  // the time a control may take to appear, for example in a window that is opening
  if (step.isDark && sinceChange < appearance) return View::Blackout;

  const bool isGreeting = step.id == ids::greet && TutorialService().CurrentScreen() == "CharacterSelection";
  return isGreeting ? View::Greeting : View::Nothing;
}

void TutorialCanvas::Show(View view) {
  const bool isStepDark = TutorialService().CurrentStep().isDark;
  ShowDarkness(view == View::Blackout || (view == View::Control && isStepDark));

  const Control& control = TutorialService().CurrentStep().control;
  finger->Owner().SetActive(view == View::Control);
  if (view == View::Control) {
    const engine::Key key = IsPressedByEnter() ? engine::Key::Enter : OwnKeyOf(*target);
    finger->PointAt(*target, control.hand, key, *screen);
  }

  ShowText(view);
}

void TutorialCanvas::ShowDarkness(bool isShown) {
  SetShown(darkness->Owner(), isShown, "pointer");
  if (isShown) darkness->Surround(AreaOf(target.Get()));  // without a target, there is no hole
  app::App::Service<app::Gates>().Set(app::LessonRule::ScreenIsDark, isShown);
}

void TutorialCanvas::ShowText(View view) {
  const Step& step = TutorialService().CurrentStep();
  const bool hasText = view == View::Control || view == View::Greeting;
  const bool isShown = hasText && !step.text.empty() && !isDismissed;
  SetShown(mascot->Owner(), isShown, "Maskot");
  if (!isShown) return;

  const std::string button = step.isDark ? "" : engine::Translate("ok");  // none if the player has to press the control
  constexpr float hand = 90;  // the hand may be above or below the target, and the text shouldn't cover it either
  const engine::Rect rect = AreaOf(target.Get());
  const engine::Rect withHand{rect.x, rect.y - hand, rect.width, rect.height + 2 * hand};
  mascot->Say(
      {.text = engine::Translate("uilabel_tutorial_" + std::string(step.text)), .button = button, .awayFrom = withHand},
      *screen);
}

// The control with its badge, clipped so that the frame around it stays on screen. Empty for null.
engine::Rect TutorialCanvas::AreaOf(const Object* control) const {
  if (!control) return {};
  constexpr float frame = 7;
  const engine::Rect all = screen->Local();
  engine::Rect rect = control->Need<Element>().LocalIn(*screen);
  const Object* badge = control->Find("Badge");
  if (badge && badge->Active()) {  // sits on the upper right corner of its control
    constexpr float cut = 4;       // the corners of the hole are cut more than those of the badge
    rect = rect.Union(badge->Need<Element>().LocalIn(*screen));
    rect.width += cut;
    rect.height += cut;
  }
  return rect.Intersection({all.x + frame, all.y + frame, all.width - 2 * frame, all.height - 2 * frame});
}

}  // namespace tutorial
