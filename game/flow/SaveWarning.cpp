#include "game/flow/SaveWarning.h"

#include "engine/core/PerWorld.h"
#include "engine/data/Localisation.h"
#include "game/app/App.h"
#include "game/app/Gates.h"
#include "game/loading/LoadingQueue.h"
#include "game/model/account/SavedGame.h"
#include "game/ui/windows/GuiManager.h"

namespace flow {

using app::App;

bool ShowSaveWarning(ui::GuiManager& gui) {
  static engine::PerWorld<bool> hadUnsavedProgress;  // at the last call
  const bool hasUnsavedProgress = App::SavedGame().HasUnsavedProgress();
  if (hasUnsavedProgress == *hadUnsavedProgress) return false;
  *hadUnsavedProgress = hasUnsavedProgress;

  if (hasUnsavedProgress)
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
