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

// Seconds since the last change (see `sinceChange`)
constexpr float doubleTap = 0.35f;     // a press this early was meant for what was there before the change
constexpr float windowOpening = 0.6f;  // a window may take this long to appear
// The summary of a lesson can be closed after the first of these times, and closes by itself after the second.
constexpr float summaryStart = 0.4f;
constexpr float summaryEnd = 5;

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
  isControlReady = false;
  // Everything is shown at the end of the frame. Only the darkness can't wait for that: it also blocks the keyboard,
  // and another key may be pressed in this frame.
  const Step& step = TutorialService().CurrentStep();
  if (step.isDark) Show(step);
}

void TutorialCanvas::OnLateUpdate() {
  sinceChange += engine::Time::RealDelta();
  if (TutorialService().CurrentStep().kind == Kind::Summary) UpdateSummary();

  const Step& step = TutorialService().CurrentStep();  // the summary may have ended
  UpdateControl(step);
  const bool blocksDoubleTap = step.isDark && sinceChange <= doubleTap;
  isControlReady = control && !blocksDoubleTap && CanPress(*control);
  Show(step);
}

const Object* TutorialCanvas::Target() const {
  return isControlReady ? control.Get() : nullptr;
}

// A summary ends when the player presses anything, or by itself.
void TutorialCanvas::UpdateSummary() {
  const bool isPressed = sinceChange >= summaryStart && IsAnythingPressed();
  if (!isPressed && sinceChange < summaryEnd) return;
  sinceChange = 0;
  TutorialService().GoToBattle();
}

void TutorialCanvas::Dismiss() {
  isDismissed = true;
}

// The control to press

void TutorialCanvas::UpdateControl(const Step& step) {
  if (step.control.empty()) return;
  const bool isStillThere = control && control->Active();
  // Placeholders (see `Controls.h`) may stand for another control by now, for example because the hero has found gear.
  const bool isPlaceholder = step.control.starts_with('(');
  if (!isStillThere || isPlaceholder) SetControl(FindControl(step.control));
}

void TutorialCanvas::SetControl(Object* object) {
  control = object ? engine::Ref<Object>(*object) : engine::Ref<Object>();
  click = {};
  auto* button = object ? object->Get<engine::Button>() : nullptr;
  if (!button) return;

  // The button's own action runs first and may already begin the next step. The press doesn't count for that one.
  const StepId stepWithButton = TutorialService().CurrentStep().id;
  click = button->OnClick.Connect([stepWithButton] {
    if (TutorialService().CurrentStep().id == stepWithButton) TutorialService().OnControlPressed();
  });
}

// True if the control is enabled and nothing covers its centre.
bool TutorialCanvas::CanPress(const Object& object) const {
  const auto* button = object.Get<engine::Button>();
  if (button && !button->CanBePressed()) return false;

  const auto corners = object.Need<Element>().Corners();
  const engine::Vector3 centre = (corners[0] + corners[2]) / 2;
  for (const engine::Ref<Object>& hit : engine::Interface::Current().HitTest({centre.x, centre.y})) {  // topmost first
    if (!hit) return false;  // a popup that is appearing or disappearing
    const bool isPartOfTutorial = hit->IsWithin(Owner());
    if (isPartOfTutorial) continue;  // the darkness is about to make way
    return hit->IsWithin(object);
  }
  return false;
}

// What the player sees

void TutorialCanvas::Show(const Step& step) {
  const Object* target = Target();
  const engine::Rect targetRect = target ? RectOf(*target) : engine::Rect{};

  const bool isDark = IsDark(step);
  // In the dark, keys do nothing. But if the player is asked to close a window, the back key is as good as the button.
  const bool asksToClose = target && target->Get<ui::CloseButton>();
  const bool blocksKeys = isDark && !asksToClose;
  app::App::Service<app::Gates>().Set(app::Gate::IsScreenDark, blocksKeys);
  SetShown(darkness->Owner(), isDark, "pointer");
  if (isDark) darkness->Surround(targetRect);

  finger->Owner().SetActive(target != nullptr);
  if (target) finger->PointAt(*target, *screen);

  const bool speaks = Speaks(step);
  SetShown(mascot->Owner(), speaks, "Maskot");
  if (speaks) Speak(step, targetRect);
}

bool TutorialCanvas::IsDark(const Step& step) const {
  if (step.kind == Kind::Summary) return true;
  if (!step.isDark) return false;
  const bool mayStillAppear = sinceChange < windowOpening;
  return Target() || mayStillAppear;
}

bool TutorialCanvas::Speaks(const Step& step) const {
  if (step.text.empty() || isDismissed) return false;
  if (step.kind == Kind::Summary) return true;
  const bool hasControl = !step.control.empty();
  return hasControl ? Target() != nullptr : !IsWindowOpen();
}

void TutorialCanvas::Speak(const Step& step, const engine::Rect& targetRect) {
  if (step.kind == Kind::Summary)
    mascot->ShowButton("uilabel_menuview_battle");  // where the summary leads
  else if (step.control.empty() || step.isDismissible)
    mascot->ShowButton("ok");
  else
    mascot->ShowButton(nullptr);  // the player has to press the control

  constexpr float hand = 90;  // the hand may be above or below the target, and the text shouldn't cover it either
  const engine::Rect withHand{targetRect.x, targetRect.y - hand, targetRect.width, targetRect.height + 2 * hand};
  mascot->Say(engine::Translate("uilabel_tutorial_" + std::string(step.text)), step.side, withHand, *screen);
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
