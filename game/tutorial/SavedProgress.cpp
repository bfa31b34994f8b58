#include "game/tutorial/SavedProgress.h"

#include <algorithm>

#include "game/foundation/Log.h"
#include "game/model/account/SavedGame.h"
#include "game/model/save/Save.h"
#include "game/tutorial/Course.h"
#include "game/tutorial/StepIds.h"

namespace tutorial {

using namespace ids;

namespace {

// The names in saves of the steps with which a session can start. They may not change, even if they are misleading.
struct Checkpoint {
  std::string_view name;
  StepId step;
};
constexpr Checkpoint checkpoints[] = {
    {"Loading.AwaitingLevel2", waitForLevel2},
    {"Loading.AwaitingLevel3", waitForLevel3},
    {"Loading.PressEquipmentButtonForItemEquip", openGear},
    {"Loading.SkillUpgrading", waitForLevel5},
    {"Loading.AwaitingLevel7ReturnIngame", waitForLevel6},
    {"Achievments.AwaitOfflineResult", questsStart.wait},
    {"Shop.AwaitOfflineResult", shopStart.wait},
    {"ItemSharpening.AwaitOfflineResult", sharpeningStart.wait},
    {"ItemRecycling.AwaitOfflineResult", recyclingStart.wait},
    {"Craft.AwaitOfflineResult", craftingStart.wait},
    {"Maze.AwaitOfflineResult", mazeStart.wait},
    {"Socceting.AwaitOfflineResult", openGearToUnlock},
    {"Tower.AwaitOfflineResult", towerStart.wait},
    {"AwaitingOfflineResult", tutorialEnded},

    // Only in saves from earlier versions, whose lessons had more parts
    {"Loading.PressEquipmentButtonForSkillEquip", waitForLevel3},
    {"Loading.ItemSelling", waitForLevel5},
    {"SkillUpgrading.AddResourcesOrSkip", waitForLevel5},
    {"Shop.AddGoldWithoutOfflineResult", shopStart.wait},
    {"Shop.AwaitOfflineRefrashResult", sharpeningStart.wait},
    {"Craft.AddResources", craftingStart.wait},
    {"Socceting.AwaitOfflineResultAfterMaze", openGearToUnlock},
    {"Socceting.AwaitOfflineSalectinResult", openGearToUnlock},
    {"TutorialEnded", tutorialEnded},
};

// Returns an empty id, with the number 0, if nothing was saved or if this version doesn't know the name.
StepId Read(const std::string& name) {
  const auto* found = std::ranges::find(checkpoints, name, &Checkpoint::name);
  if (found != std::end(checkpoints)) return found->step;
  if (!name.empty()) LOG_ERROR("Unknown tutorial step \"{}\" in the save", name);
  return {};
}

}  // namespace

std::string_view NameInSave(StepId step) {
  return std::ranges::find(checkpoints, step, &Checkpoint::step)->name;
}

// The lessons before the first object also give the hero something: a second skill, the first boss and gear. So each
// hero takes them, unless another one has already finished them all.
//
// Heroes can't start in the middle of a lesson either, because the rest of it depends on what another hero has just got
// or done. But they can wait for its beginning.
bool CountsForAllHeroes(const Step& step) {
  return step.id.number >= waitForLevel6.number && step.IsWaiting();
}

StepId LoadStep(model::SavedGame& savedGame) {
  const StepId ofHero = Read(savedGame.Hero().Record().tutorialStage);
  const StepId ofAccount = Read(savedGame.Account().Record().tutorialStageGlobal);
  // Earlier versions also saved the first lessons for all heroes.
  const bool countsForAll = ofAccount.number >= waitForLevel6.number;
  return std::ranges::max({waitForLevel2, ofHero, countsForAll ? ofAccount : waitForLevel2}, {}, &StepId::number);
}

void SaveStep(const Step& step, model::SavedGame& savedGame) {
  const std::string_view name = NameInSave(step.id);
  if (CountsForAllHeroes(step)) {
    std::string& ofAccount = savedGame.Account().Record().tutorialStageGlobal;
    const bool isFurther = step.id.number > Read(ofAccount).number;  // than any other hero
    if (isFurther) ofAccount = name;
  }
  savedGame.Context().MarkChanged();
  savedGame.Context().analytics.ReportEvent("tutorial_save_state", {{"state", name}});

  // Progress of this hero is too important to wait for the next regular save.
  std::string& ofHero = savedGame.Hero().Record().tutorialStage;
  if (ofHero == name) return;
  ofHero = name;
  savedGame.ForceSave();
}

}  // namespace tutorial
