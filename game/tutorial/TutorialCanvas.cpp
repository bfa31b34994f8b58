#include "game/tutorial/TutorialCanvas.h"

#include <algorithm>

#include "engine/core/Enumeration.h"
#include "engine/core/Time.h"
#include "engine/data/Localisation.h"
#include "engine/input/Input.h"
#include "engine/scene/Description.h"
#include "engine/ui/Button.h"
#include "engine/ui/Interface.h"
#include "game/app/App.h"
#include "game/app/Gates.h"
#include "game/model/Context.h"
#include "game/model/account/Data.h"
#include "game/tutorial/Controls.h"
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

// Seconds since the last change (see `sinceChange`). `TutorialCanvas.h` explains the first two.
constexpr float doubleTap = 0.35f;
constexpr float windowOpening = 0.6f;
constexpr float summaryStart = 0.4f;  // the player can end a summary from now on
constexpr float summaryEnd = 5;       // it ends by itself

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
  SetControl(nullptr);
  target = {};
  // Hand and text can wait until the end of the frame. The darkness can't: in this frame, the player may press
  // something else that it has to block.
  const Step& step = TutorialService().CurrentStep();
  if (step.isDark) Show(step);
}

void TutorialCanvas::OnLateUpdate() {
  sinceChange += engine::Time::RealDelta();
  const bool isSummary = TutorialService().CurrentStep().kind == Kind::Summary;
  const bool isPressed = isSummary && sinceChange >= summaryStart && IsAnythingPressed();
  if (isPressed || (isSummary && sinceChange >= summaryEnd)) EndSummary();

  const Step& step = TutorialService().CurrentStep();
  FindTarget(step);
  Show(step);
}

void TutorialCanvas::EndSummary() {
  sinceChange = 0;  // the step itself only ends once the player is in the dungeon, and this shouldn't run every frame
  TutorialService().GoToBattle();
}

void TutorialCanvas::Dismiss() {
  isDismissed = true;
}

// The control to press

void TutorialCanvas::FindTarget(const Step& step) {
  // Some steps don't name a control but a placeholder in parentheses (see `Controls.h`). It may stand for another
  // control by now, for example because the hero has found gear.
  const bool isPlaceholder = step.control.starts_with('(');
  const bool isStillThere = control && control->Active();
  const bool mustFind = !step.control.empty() && (isPlaceholder || !isStillThere);
  if (mustFind) SetControl(FindControl(step.control));

  const bool blocksDoubleTap = step.isDark && sinceChange <= doubleTap;
  const auto* button = control ? control->Get<engine::Button>() : nullptr;
  const bool isDisabled = button && !button->CanBePressed();
  const bool canPress = control && !blocksDoubleTap && !isDisabled && IsUncovered(*control);
  target = canPress ? control.Get() : nullptr;
}

void TutorialCanvas::SetControl(Object* object) {
  control = object;
  click = {};
  auto* button = object ? object->Get<engine::Button>() : nullptr;
  if (!button) return;

  // The button's own action runs first and may already begin the next step. The press doesn't count for that one.
  const StepId stepWithButton = TutorialService().CurrentStep().id;
  click = button->OnClick.Connect([stepWithButton] {
    if (TutorialService().CurrentStep().id == stepWithButton) TutorialService().OnControlPressed();
  });
}

// Checks the centre of the control.
bool TutorialCanvas::IsUncovered(const Object& object) const {
  const auto corners = object.Need<Element>().Corners();
  const engine::Vector3 centre = (corners[0] + corners[2]) / 2;
  for (const engine::Ref<Object>& hit : engine::Interface::Current().HitTest({centre.x, centre.y})) {  // topmost first
    const bool isPopupMoving = !hit;  // while a popup appears or disappears, nothing below it can be pressed
    if (isPopupMoving) return false;
    const bool isPartOfTutorial = hit->IsWithin(Owner());  // such as the darkness, which makes room for the target
    if (!isPartOfTutorial) return hit->IsWithin(object);
  }
  return false;
}

// What the player sees

void TutorialCanvas::Show(const Step& step) {
  const engine::Rect targetRect = target ? RectOf(*target) : engine::Rect{};
  ShowDarkness(step, targetRect);

  finger->Owner().SetActive(Target() != nullptr);
  if (target) finger->PointAt(*target, *screen);

  ShowText(step, targetRect);
}

void TutorialCanvas::ShowDarkness(const Step& step, const engine::Rect& hole) {
  const bool isOnOtherScreen = !target && sinceChange >= windowOpening;
  const bool isDark = step.kind == Kind::Summary || (step.isDark && !isOnOtherScreen);
  SetShown(darkness->Owner(), isDark, "pointer");
  if (isDark) darkness->Surround(hole);

  // In the dark, keys do nothing. But if the player is asked to close a window, the back key is as good as the button.
  const bool asksToClose = target && target->Get<ui::CloseButton>();
  app::App::Service<app::Gates>().Set(app::Gate::IsScreenDark, isDark && !asksToClose);
}

void TutorialCanvas::ShowText(const Step& step, const engine::Rect& targetRect) {
  const bool isSummary = step.kind == Kind::Summary;
  const bool hasControl = !step.control.empty();
  // Text about a control needs the control. Any other text would disturb a player who has opened a window.
  const bool fitsScreen = isSummary || (hasControl ? Target() != nullptr : !IsWindowOpen());
  const bool isShown = !step.text.empty() && !isDismissed && fitsScreen;
  SetShown(mascot->Owner(), isShown, "Maskot");
  if (!isShown) return;

  std::string button;  // none if the player has to press the control
  if (isSummary)
    button = engine::Translate("uilabel_menuview_battle");  // where the summary leads
  else if (!hasControl || step.isDismissible)
    button = engine::Translate("ok");

  constexpr float hand = 90;  // the hand may be above or below the target, and the text shouldn't cover it either
  const engine::Rect withHand{targetRect.x, targetRect.y - hand, targetRect.width, targetRect.height + 2 * hand};
  mascot->Say({.text = engine::Translate("uilabel_tutorial_" + std::string(step.text)),
               .button = button,
               .isAtTop = step.isTextAtTop,
               .awayFrom = withHand},
              *screen);
}

// Windows darken the whole screen, so checking its corner is enough. Checks half a pixel inside, because rounding
// leaves the very edge uncovered at some window sizes.
bool TutorialCanvas::IsWindowOpen() const {
  const auto isPartOfTutorial = [this](const engine::Ref<Object>& hit) { return hit && hit->IsWithin(Owner()); };
  return !std::ranges::all_of(engine::Interface::Current().HitTest({0.5f, 0.5f}), isPartOfTutorial);
}

// Clipped so that the frame around it stays on screen.
engine::Rect TutorialCanvas::RectOf(const Object& object) const {
  constexpr float frame = 7;
  const engine::Rect all = screen->Local();
  return object.Need<Element>().LocalIn(*screen).Intersection(
      {all.x + frame, all.y + frame, all.width - 2 * frame, all.height - 2 * frame});
}

}  // namespace tutorial
