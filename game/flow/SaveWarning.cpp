/*
 * Checks in a loop, once per frame, whether there is unsaved progress, and reports a change in
 * either direction: a popup when saving no longer works, a short notice when it works again.
 */
#include "game/flow/SaveWarning.h"

#include "engine/core/PerWorld.h"
#include "engine/data/Localisation.h"
#include "game/app/App.h"
#include "game/app/States.h"
#include "game/foundation/StateMachine.h"
#include "game/loading/LoadingQueue.h"
#include "game/model/account/SavedGame.h"
#include "game/ui/windows/GuiManager.h"
#include "game/ui/windows/MessageWindow.h"

namespace flow {

using app::App;

static void WarnOnChange(ui::GuiManager& gui) {
  static engine::PerWorld<bool> hadUnsavedProgress;  // at the last call
  const bool hasUnsavedProgress = App::SavedGame().HasUnsavedProgress();
  // Only a change gets past this line. Otherwise a full disk would open a new popup in each frame.
  if (hasUnsavedProgress == *hadUnsavedProgress) return;
  *hadUnsavedProgress = hasUnsavedProgress;

  if (hasUnsavedProgress)
    gui.ShowPopup<ui::MessageWindow>(
        ui::Message{.title = "uilabel_notkept_title",
                    .description = engine::Translate("uilabel_notkept_description", App::SavedGame().Folder().string()),
                    .confirmButtonText = "ok",
                    .onConfirm = [] {},
                    .pausesGame = true});  // the hero may be fighting a boss
  else
    gui.Notify(engine::Translate("uilabel_notkept_over"));
}

engine::Routine WarnIfNotSaved(ui::GuiManager& gui) {
  while (true) {
    co_await engine::NextFrame();
    if (loading::LoadingQueue::Instance().IsLoading()) continue;
    const ui::Window* top = gui.Top();
    const bool isInDungeon = !top && App::FSM().CurrentState() == app::State::Game;
    const bool isInHall = top && top->WindowName() == "MainMenu";
    const bool isChoosingHero = top && top->WindowName() == "CharacterSelection";
    // While this is false, `hadUnsavedProgress` keeps its old value, so a change is announced
    // later. If the progress is saved again in the meantime, the values match and the player sees
    // nothing.
    if ((isInDungeon || isInHall || isChoosingHero) && !gui.IsLessonInCharge()) WarnOnChange(gui);
  }
}

}  // namespace flow
