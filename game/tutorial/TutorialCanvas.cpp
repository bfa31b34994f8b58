#include "game/tutorial/TutorialCanvas.h"

#include <algorithm>

#include "engine/core/Enumeration.h"
#include "engine/core/Time.h"
#include "engine/data/Localisation.h"
#include "engine/input/Input.h"
#include "engine/scene/Description.h"
#include "engine/ui/Interface.h"
#include "game/app/App.h"
#include "game/app/Gates.h"
#include "game/model/Context.h"
#include "game/model/account/Data.h"
#include "game/tutorial/Darkness.h"
#include "game/tutorial/FingerView.h"
#include "game/tutorial/MascotView.h"
#include "game/tutorial/Tutorial.h"
#include "game/ui/windows/GuiManager.h"
#include "game/ui/windows/Window.h"

namespace tutorial {

using engine::Element;
using engine::Key;
using engine::Object;

namespace {

Tutorial& TutorialService() {
  return app::App::Service<Tutorial>();
}

// Escape counts when released, all other keys when pressed.
bool IsAnythingPressed() {
  return engine::Input::PointerWentDown() || std::ranges::any_of(engine::Members<Key>(), [](const auto& key) {
           return key.value == Key::Escape ? engine::Input::Released(key.value) : engine::Input::WentDown(key.value);
         });
}

// Analytics treats the parts of the overlay like screens that open.
void SetShown(Object& part, bool value, std::string_view name) {
  if (value && !part.ActiveSelf())
    app::App::Data().Context().analytics.ReportEvent("screen_opened", {{"screen_id", name}});
  part.SetActive(value);
}

}  // namespace

void TutorialCanvas::Describe(engine::Description<TutorialCanvas>& d) {
  FIELDS(screen, darkness, finger, mascot);
  OPERATIONS(Dismiss);
}

void TutorialCanvas::OnCreate() {
  Listen(TutorialService().OnStep, [this] { OnStep(); });
  Listen(Owner().GetInAncestors<ui::GuiManager>()->OnWindow, [this](auto&&...) { sinceChange = 0; });
}

void TutorialCanvas::OnStep() {
  sinceChange = 0;
  isDismissed = false;
  control.Forget();
  target = {};
  // Hand and text can wait until the end of the frame. The darkness can't: in this frame, the player may press
  // something else that it has to block.
  const Step& step = TutorialService().CurrentStep();
  if (step.isDark) Show(step);
}

void TutorialCanvas::OnLateUpdate() {
  sinceChange += engine::Time::RealDelta();
  if (TutorialService().CurrentStep().kind == Kind::Summary) UpdateSummary();

  const Step& step = TutorialService().CurrentStep();
  target = control.FindPressable(step, Owner());
  // The player may have tapped twice to end the previous step. The second tap mustn't press the new control, so the
  // darkness covers that as well for a moment.
  constexpr float doubleTap = 0.35f;
  if (step.isDark && sinceChange <= doubleTap) target = {};
  Show(step);
}

// A summary ends by itself, or earlier if the player presses anything.
void TutorialCanvas::UpdateSummary() {
  constexpr float canEnd = 0.4f, end = 5;
  const bool isOver = sinceChange >= end || (sinceChange >= canEnd && IsAnythingPressed());
  if (!isOver) return;
  sinceChange = 0;  // the summary stays until the dungeon has loaded, and mustn't end again in each frame until then
  TutorialService().GoToBattle();
}

void TutorialCanvas::Dismiss() {
  isDismissed = true;
}

// What the player sees

void TutorialCanvas::Show(const Step& step) {
  ShowDarkness(step);
  finger->Owner().SetActive(bool(target));
  if (target) finger->PointAt(*target, *screen);
  ShowText(step);
}

void TutorialCanvas::ShowDarkness(const Step& step) {
  const bool isShown = IsScreenDark(step);
  SetShown(darkness->Owner(), isShown, "pointer");
  if (isShown) darkness->Surround(TargetRect());  // without a target, everything is dark

  // In the dark, this gate also blocks all keys. But if the player is asked to close a window, the back key is as good
  // as the button.
  const bool asksToClose = target && target->Get<ui::CloseButton>();
  app::App::Service<app::Gates>().Set(app::Gate::IsScreenDark, isShown && !asksToClose);
}

bool TutorialCanvas::IsScreenDark(const Step& step) const {
  if (step.kind == Kind::Summary) return true;
  if (!step.isDark) return false;
  if (target) return true;
  // The control may be about to appear, for example in a window that is just opening. If it doesn't, the player is
  // somewhere else. Then they need light to find the way to it.
  constexpr float appearance = 0.6f;
  return sinceChange < appearance;
}

void TutorialCanvas::ShowText(const Step& step) {
  const bool isShown = !step.text.empty() && !isDismissed && FitsScreen(step);
  SetShown(mascot->Owner(), isShown, "Maskot");
  if (!isShown) return;

  std::string button;  // none if the player has to press the control
  if (step.kind == Kind::Summary)
    button = engine::Translate("uilabel_menuview_battle");  // where the summary leads
  else if (step.control.empty() || step.isDismissible)
    button = engine::Translate("ok");

  constexpr float hand = 90;  // the hand may be above or below the target, and the text shouldn't cover it either
  const engine::Rect rect = TargetRect();
  const engine::Rect withHand{rect.x, rect.y - hand, rect.width, rect.height + 2 * hand};
  mascot->Say({.text = engine::Translate("uilabel_tutorial_" + std::string(step.text)),
               .button = button,
               .isAtTop = step.isTextAtTop,
               .awayFrom = withHand},
              *screen);
}

// Returns whether the text makes sense on the screen that the player sees. They may have gone to another one.
bool TutorialCanvas::FitsScreen(const Step& step) const {
  if (step.kind == Kind::Summary) return true;
  const bool isAboutControl = !step.control.empty();
  if (isAboutControl) return bool(target);
  return !IsWindowOpen();  // the player should read one thing at a time
}

// An open window darkens everything behind it, up to the corners of the screen. Nothing else is there, apart from the
// tutorial's own darkness. So if anything else is in a corner, a window is open.
bool TutorialCanvas::IsWindowOpen() const {
  constexpr engine::Vector2 corner{0.5f, 0.5f};  // not {0, 0}: rounding leaves the edge uncovered at some window sizes
  return std::ranges::any_of(engine::Interface::Current().HitTest(corner), [this](const engine::Ref<Object>& hit) {
    return !hit || !hit->IsWithin(Owner());  // null while a window is just opening or closing
  });
}

// Empty without a target. Clipped so that the frame around it stays on screen.
engine::Rect TutorialCanvas::TargetRect() const {
  if (!target) return {};
  constexpr float frame = 7;
  const engine::Rect all = screen->Local();
  return target->Need<Element>().LocalIn(*screen).Intersection(
      {all.x + frame, all.y + frame, all.width - 2 * frame, all.height - 2 * frame});
}

}  // namespace tutorial
