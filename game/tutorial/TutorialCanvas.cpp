#include "game/tutorial/TutorialCanvas.h"

#include <fmt/format.h>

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

// All times are in seconds, and count from the last change: a new step, or a window that has opened or closed.
constexpr float doubleTap = 0.35f;     // a press this early was meant for what was there before the change
constexpr float summaryStart = 0.4f;   // the same, for the summary of a lesson
constexpr float summaryEnd = 5;        // a summary ends by itself
constexpr float windowOpening = 0.6f;  // the step's control may take this long to appear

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
  // Darkness also blocks the keyboard. It can't wait for the end of this frame, in which another key may be pressed.
  const Step& step = TutorialService().CurrentStep();
  if (step.isDark) Show(step);
}

void TutorialCanvas::OnLateUpdate() {
  sinceChange += engine::Time::RealDelta();
  if (TutorialService().CurrentStep().kind == Kind::Summary) UpdateSummary();

  const Step& step = TutorialService().CurrentStep();  // the summary may have ended
  UpdateControl(step);
  UpdateTarget(step);
  Show(step);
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
  const int stepWithButton = TutorialService().CurrentStep().id;
  click = button->OnClick.Connect([stepWithButton] {
    if (TutorialService().CurrentStep().id == stepWithButton) TutorialService().OnControlPressed();
  });
}

void TutorialCanvas::UpdateTarget(const Step& step) {
  // As long as there is no target, the darkness has no hole, and blocks even the control. This stops double taps.
  const bool blocksDoubleTap = step.isDark && sinceChange <= doubleTap;
  const bool isTarget = control && !blocksDoubleTap && CanPress(*control);
  target = isTarget ? control : engine::Ref<Object>();
}

// True if the control is enabled and nothing covers its centre.
bool TutorialCanvas::CanPress(const Object& object) const {
  const auto* button = object.Get<engine::Button>();
  if (button && !button->CanBePressed()) return false;

  const auto corners = object.Need<Element>().Corners();
  const engine::Vector3 centre = (corners[0] + corners[2]) / 2;
  for (const engine::Ref<Object>& hit : engine::Interface::Current().HitTest({centre.x, centre.y})) {
    if (!hit) return false;  // a popup that is appearing or disappearing
    const bool isPartOfTutorial = hit->IsWithin(Owner());
    if (!isPartOfTutorial) return hit->IsWithin(object);
  }
  return false;
}

// What the player sees

void TutorialCanvas::Show(const Step& step) {
  const engine::Rect targetRect = target ? RectOf(*target) : engine::Rect{};

  const bool isDark = IsDark(step);
  // The gate blocks the keyboard. If the player is asked to close a window, the back key is as good as the button.
  const bool asksToClose = target && target->Get<ui::CloseButton>();
  app::App::Service<app::Gates>().Set(app::Gate::IsScreenDark, isDark && !asksToClose);
  SetShown(darkness->Owner(), isDark, "pointer");
  if (isDark) darkness->Surround(targetRect);

  finger->Owner().SetActive(bool(target));
  if (target) finger->PointAt(*target, *screen);

  const bool speaks = Speaks(step);
  SetShown(mascot->Owner(), speaks, "Maskot");
  if (speaks) Speak(step, targetRect);
}

bool TutorialCanvas::IsDark(const Step& step) const {
  if (step.kind == Kind::Summary) return true;
  // No press may slip through while the window with the control is still opening. If the control hasn't appeared by
  // then, the player is on another screen and needs to find the way back.
  const bool mayStillAppear = sinceChange < windowOpening;
  return step.isDark && (target || mayStillAppear);
}

bool TutorialCanvas::Speaks(const Step& step) const {
  if (step.text.empty() || isDismissed) return false;
  if (step.kind == Kind::Summary) return true;
  return step.control.empty() ? !IsWindowOpen() : bool(target);
}

void TutorialCanvas::Speak(const Step& step, const engine::Rect& targetRect) {
  if (step.kind == Kind::Summary)
    mascot->ShowButton("uilabel_menuview_battle");  // where the summary leads
  else if (!target || step.isDismissible)
    mascot->ShowButton("ok");
  else
    mascot->ShowButton(nullptr);  // the player has to press the target

  constexpr float hand = 90;  // the hand may be above or below the target, and the text shouldn't cover it either
  const engine::Rect withHand{targetRect.x, targetRect.y - hand, targetRect.width, targetRect.height + 2 * hand};
  mascot->Say(engine::Translate(fmt::format("uilabel_tutorial_{}", step.text)), step.side, withHand, *screen);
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
