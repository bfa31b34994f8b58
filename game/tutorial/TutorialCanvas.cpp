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
  Listen(TutorialService().OnStep, [this] {
    SetControl(nullptr);
    shownFor = 0;
    isDismissed = false;
    target = {};
    const Step& step = TutorialService().CurrentStep();
    if (step.isDark) Show(step);  // now, because another key may have been pressed in this frame
  });
  Listen(Owner().GetInAncestors<ui::GuiManager>()->OnWindow, [this](auto&&...) { shownFor = 0; });
}

void TutorialCanvas::OnLateUpdate() {
  shownFor += engine::Time::RealDelta();
  if (TutorialService().CurrentStep().kind == Kind::Summary) UpdateSummary();
  const Step& step = TutorialService().CurrentStep();
  // A placeholder may stand for something else by now, for example because the hero has found gear.
  const bool isFixed = control && control->Active() && !step.control.starts_with('(');
  if (!step.control.empty() && !isFixed) SetControl(FindControl(step.control));
  constexpr float doubleTap = 0.35f;  // seconds; a press this early was meant for what was there before
  const bool isReady = control && (!step.isDark || shownFor > doubleTap);
  target = isReady && CanPress(*control) ? control : engine::Ref<Object>();
  Show(step);
}

// A summary ends on any press, or by itself after a while. A very early press was meant for something else and is
// ignored.
void TutorialCanvas::UpdateSummary() {
  constexpr float ignored = 0.4f, timeout = 5;  // seconds
  if (shownFor < ignored || (shownFor < timeout && !IsAnythingPressed())) return;
  shownFor = 0;
  TutorialService().GoToBattle();
}

void TutorialCanvas::Dismiss() {
  isDismissed = true;
}

// The control's own action may begin the next step before this callback runs. The press only counts for the step that
// was current when the callback was connected.
void TutorialCanvas::SetControl(Object* object) {
  control = object ? engine::Ref<Object>(*object) : engine::Ref<Object>();
  auto* button = object ? object->Get<engine::Button>() : nullptr;
  click = {};
  if (!button) return;
  click = button->OnClick.Connect([step = TutorialService().CurrentStep().id] {
    if (TutorialService().CurrentStep().id == step) TutorialService().OnControlPressed();
  });
}

// True if the control is enabled and nothing but this canvas covers it.
bool TutorialCanvas::CanPress(const Object& object) const {
  const auto* button = object.Get<engine::Button>();
  if (button && !button->CanBePressed()) return false;
  const auto corners = object.Need<Element>().Corners();
  const engine::Vector3 middle = (corners[0] + corners[2]) / 2;
  for (const auto& under : engine::Interface::Current().HitTest({middle.x, middle.y})) {
    if (!under) return false;
    if (!under->IsWithin(Owner())) return under->IsWithin(object);
  }
  return false;
}

// True if no window is open on top of the screen. Windows darken all of it, so checking its corner is enough. Checks
// half a pixel inside, because rounding leaves the very edge uncovered at some window sizes.
bool TutorialCanvas::IsUncovered() const {
  return std::ranges::all_of(engine::Interface::Current().HitTest({0.5f, 0.5f}),
                             [this](const auto& under) { return under && under->IsWithin(Owner()); });
}

// Clipped so that the frame around it stays on screen.
engine::Rect TutorialCanvas::RectOf(const Object& object) const {
  constexpr float frame = 7;
  const engine::Rect all = screen->Local();
  return object.Need<Element>().LocalIn(*screen).Intersection(
      {all.x + frame, all.y + frame, all.width - 2 * frame, all.height - 2 * frame});
}

void TutorialCanvas::Show(const Step& step) {
  const bool isSummary = step.kind == Kind::Summary;
  constexpr float openingTime = 0.6f;  // seconds for the control's window to open; no press may slip through meanwhile
  const bool isDark = isSummary || (step.isDark && (target || shownFor < openingTime));
  const engine::Rect targetRect = target ? RectOf(*target) : engine::Rect{};
  // If the step asks the player to close a window, any way of closing it will do.
  const bool isCloseButton = target && target->Get<ui::CloseButton>();
  app::App::Service<app::Gates>().Open(app::Gate::IsScreenDark, isDark && !isCloseButton);

  SetShown(darkness->Owner(), isDark, "pointer");
  if (isDark) darkness->Surround(targetRect);
  finger->Owner().SetActive(bool(target));
  if (target) finger->PointAt(*target, *screen);

  const bool canSpeak = !step.text.empty() && !isDismissed;
  const bool speaks = canSpeak && (target || isSummary || (step.control.empty() && IsUncovered()));
  SetShown(mascot->Owner(), speaks, "Maskot");
  if (!speaks) return;
  constexpr float hand = 90;  // keeps the text off the pointing hand, which may be above or below
  const char* button = !target || step.isDismissible ? "ok" : nullptr;
  mascot->ShowButton(isSummary ? "uilabel_menuview_battle" : button);  // summaries take the player back to battle
  mascot->Say(engine::Translate("uilabel_tutorial_" + step.text), step.side,
              {targetRect.x, targetRect.y - hand, targetRect.width, targetRect.height + 2 * hand}, *screen);
}

}  // namespace tutorial
