#include "game/flow/SaveWarning.h"

#include "engine/core/PerWorld.h"
#include "engine/data/Localisation.h"
#include "game/app/App.h"
#include "game/app/Gates.h"
#include "game/app/StartOptions.h"
#include "game/loading/LoadingQueue.h"
#include "game/model/account/SavedGame.h"
#include "game/ui/windows/GuiManager.h"

namespace flow {

using app::App;

bool ShowSaveWarning(ui::GuiManager& gui) {
  if (App::StartOptions().StartsInFight()) return false;  // such a game never saves anything

  static engine::PerWorld<bool> couldSaveNothing;  // at the last call
  const bool canSaveNothing = !App::SavedGame().IsDiskWritable();
  if (canSaveNothing == *couldSaveNothing) return false;
  *couldSaveNothing = canSaveNothing;

  if (canSaveNothing)
    gui.ShowNotice(engine::Translate("uilabel_notkept_description", App::SavedGame().Folder().string()),
                   "uilabel_notkept_title");
  else
    gui.Notify(engine::Translate("uilabel_notkept_over"));
  return true;
}

engine::Routine WarnBeginners(ui::GuiManager& gui) {
  while (true) {
    co_await engine::NextFrame();
    const ui::Window* top = gui.Top();
    const bool isCovered = top && top->WindowName() != "CharacterSelection";
    const bool hasHall = App::Service<app::Gates>().IsOpen(app::Feature::Hall);
    if (!isCovered && !hasHall && !loading::LoadingQueue::Instance().IsLoading()) ShowSaveWarning(gui);
  }
}

}  // namespace flow
