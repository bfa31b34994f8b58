#include "game/tutorial/SavedProgress.h"

#include <algorithm>

#include "game/foundation/Log.h"
#include "game/model/account/SavedGame.h"
#include "game/model/save/Save.h"
#include "game/tutorial/Course.h"
#include "game/tutorial/StepIds.h"

namespace tutorial {

using namespace ids;

// The lessons before the first object also give the hero something: a second skill, the first boss and gear. So each
// hero takes them, unless another one has already finished them all.
//
// Heroes can't start in the middle of a lesson either, because the rest of it depends on what another hero has just got
// or done. But they can wait for its beginning.
bool CountsForAllHeroes(StepId resumeAt, const std::vector<Step>& steps) {
  if (resumeAt.number < resumeBeforeObject.number) return false;
  const StepId next = FindStep(resumeAt, steps).transitions.front().to;  // all transitions lead to the same step
  return FindStep(next, steps).kind == Kind::Waiting;
}

// Returns an empty id, with the number 0, if nothing was saved or if this version doesn't know the step.
static StepId Find(std::string_view name, const std::vector<Step>& steps) {
  const auto found = std::ranges::find(steps, name, [](const Step& step) { return step.id.name; });
  return found == steps.end() ? StepId{} : found->id;
}

static StepId Read(const std::string& name, const std::vector<Step>& steps) {
  const StepId saved = Find(name, steps);
  if (saved.name != name) LOG_ERROR("Unknown tutorial step \"{}\" in the save", name);
  return saved;
}

StepId LoadStep(model::SavedGame& savedGame, const std::vector<Step>& steps) {
  const StepId ofHero = Read(savedGame.Hero().Record().tutorialStage, steps);
  const StepId ofAccount = Read(savedGame.Account().Record().tutorialStageGlobal, steps);
  // Earlier versions also saved the first lessons for all heroes.
  const bool countsForAll = ofAccount.number >= resumeBeforeObject.number;

  const StepId first = resumeLearning;  // the first one that is ever saved
  const StepId furthest = std::ranges::max({first, ofHero, countsForAll ? ofAccount : first}, {}, &StepId::number);
  // Players who have finished the tutorial read the report of their offline progress first.
  return furthest == tutorialEnded ? resumeAfterEnd : furthest;
}

void SaveStep(StepId resumeAt, model::SavedGame& savedGame, const std::vector<Step>& steps) {
  if (CountsForAllHeroes(resumeAt, steps)) {
    std::string& ofAccount = savedGame.Account().Record().tutorialStageGlobal;
    const bool isFurther = resumeAt.number > Find(ofAccount, steps).number;  // than any other hero
    if (isFurther) ofAccount = resumeAt.name;
  }
  savedGame.Context().MarkChanged();
  savedGame.Context().analytics.ReportEvent("tutorial_save_state", {{"state", resumeAt.name}});

  // Progress of this hero is too important to wait for the next regular save.
  std::string& ofHero = savedGame.Hero().Record().tutorialStage;
  if (ofHero == resumeAt.name) return;
  ofHero = resumeAt.name;
  savedGame.ForceSave();
}

}  // namespace tutorial
