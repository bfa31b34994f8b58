#include "game/tutorial/TutorialCanvas.h"

#include "engine/core/Time.h"
#include "engine/data/Localisation.h"
#include "engine/input/Input.h"
#include "engine/scene/Description.h"
#include "engine/ui/Button.h"
#include "engine/ui/Interface.h"
#include "game/app/App.h"
#include "game/app/Gates.h"
#include "game/model/Context.h"
#include "game/model/account/SavedGame.h"
#include "game/tutorial/Controls.h"
#include "game/tutorial/Darkness.h"
#include "game/tutorial/FingerView.h"
#include "game/tutorial/MascotView.h"
#include "game/tutorial/Tutorial.h"
#include "game/ui/common/Leaving.h"
#include "game/ui/windows/GuiManager.h"
#include "game/ui/windows/Window.h"

namespace tutorial {

using engine::Element;
using engine::Object;

namespace {

Tutorial& TutorialService() {
  return app::App::Service<Tutorial>();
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
  // The press has already had its usual effect. If that has begun the next step, `BeginStep` has cleared the target, so
  // the press doesn't count for that one as well.
  Listen(engine::Interface::Current().onPressed, [this](const Object& pressed) {
    if (&pressed == target.Get()) TutorialService().OnControlPressed();
  });
}

void TutorialCanvas::BeginStep() {
  sinceChange = 0;
  summaryTime = 0;
  isDismissed = false;
  target = {};
  // `OnLateUpdate` finds the target and shows the step. But in a dark step, the player mustn't be able to press
  // anything else in this frame, so it's shown immediately. Without a target, everything is dark.
  const Step& step = TutorialService().CurrentStep();
  if (step.isDark) Show(step);
}

// After the question whether to quit, the step returns immediately. If it was dark, the player mustn't be able to press
// anything else in this frame.
void TutorialCanvas::HandleWindow() {
  sinceChange = 0;
  if (!ui::IsAskedToQuit(Gui())) Show(TutorialService().CurrentStep());
}

void TutorialCanvas::OnLateUpdate() {
  if (ui::IsAskedToQuit(Gui())) return Hide();
  sinceChange += engine::Time::RealDelta();
  if (TutorialService().CurrentStep().kind == Kind::Summary) {
    summaryTime += engine::Time::RealDelta();
    if (IsSummaryOver()) EndSummary();
  }

  const Step& step = TutorialService().CurrentStep();  // after a summary, this may already be the next one
  target = FindTarget(step);
  Show(step);
}

ui::GuiManager& TutorialCanvas::Gui() const {
  return *Owner().GetInAncestors<ui::GuiManager>();
}

// The lesson waits until the player has answered. Otherwise, the answer could be dark, or count as a press on the
// control.
void TutorialCanvas::Hide() {
  sinceChange = 0;
  summaryTime = 0;
  target = {};
  for (Object* part : {&darkness->Owner(), &finger->Owner(), &mascot->Owner()}) part->SetActive(false);
  app::App::Service<app::Gates>().Set(app::LessonRule::ScreenIsDark, false);
}

void TutorialCanvas::Dismiss() {
  isDismissed = true;
}

// A summary ends by itself after a while, or earlier if the player presses the moth's button or anything else.
bool TutorialCanvas::IsSummaryOver() const {
  constexpr float earliest = 0.4f, latest = 5;
  return isDismissed || summaryTime >= latest || (summaryTime >= earliest && engine::Input::IsAnythingPressed());
}

// If the dungeon has to be loaded first, the summary stays until then. Its time is reset, so that it doesn't end again
// in each frame.
void TutorialCanvas::EndSummary() {
  summaryTime = 0;
  isDismissed = false;
  TutorialService().GoToBattle();
}

// Returns null as long as the player can't press the control: it is on another screen or disabled, or a window covers
// it. The darkness would cover it as well, so this first moves the light to it.
Object* TutorialCanvas::FindTarget(const Step& step) {
  Object* control = step.control.path.empty() ? nullptr : FindControl(step.control.path);
  const auto* button = control ? control->Get<engine::Button>() : nullptr;
  if (!control || (button && !button->CanBePressed())) return nullptr;

  darkness->Surround(AreaOf(control));
  return engine::Interface::Current().CanPress(*control) ? control : nullptr;
}

// What the player sees

void TutorialCanvas::Show(const Step& step) {
  ShowDarkness(step);
  ShowFinger(step);
  ShowText(step);
}

void TutorialCanvas::ShowFinger(const Step& step) {
  finger->Owner().SetActive(bool(target));
  if (target) finger->PointAt(*target, step.control.hand, *screen);
}

// Whether everything except the target is dark
bool TutorialCanvas::NeedsDarkness(const Step& step) const {
  if (step.kind == Kind::Summary) return true;
  if (!step.isDark) return false;

  constexpr float appearance = 0.6f;  // of a control, for example in a window that is just opening
  const bool isPlayerElsewhere = !target && sinceChange >= appearance;
  return !isPlayerElsewhere;
}

void TutorialCanvas::ShowDarkness(const Step& step) {
  const bool isShown = NeedsDarkness(step);
  SetShown(darkness->Owner(), isShown, "pointer");
  if (isShown) darkness->Surround(AreaOf(target.Get()));  // without a target, this darkens everything

  // This rule also blocks all keys. So it doesn't apply while the player is asked to close a window: the back key is as
  // good as the button.
  const bool asksToClose = target && target->Get<ui::CloseButton>();
  app::App::Service<app::Gates>().Set(app::LessonRule::ScreenIsDark, isShown && !asksToClose);
}

// Whether the moth speaks
bool TutorialCanvas::NeedsText(const Step& step) const {
  if (step.text.empty() || isDismissed) return false;
  if (step.kind == Kind::Summary) return true;

  const bool asksForPress = !step.control.path.empty();
  if (asksForPress) return bool(target);
  // Otherwise, the moth greets a new player, who is about to choose a hero.
  return TutorialService().CurrentScreen() == "CharacterSelection";  // not while a window covers that
}

void TutorialCanvas::ShowText(const Step& step) {
  const bool isShown = NeedsText(step);
  SetShown(mascot->Owner(), isShown, "Maskot");
  if (!isShown) return;

  std::string button;  // none if the player has to press the control
  if (step.kind == Kind::Summary)
    button = engine::Translate("uilabel_menuview_battle");  // where the summary leads
  else if (step.control.path.empty() || step.isDismissible)
    button = engine::Translate("ok");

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
