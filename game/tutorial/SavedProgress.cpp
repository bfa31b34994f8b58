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

StepId LoadStep(model::SavedGame& savedGame, const std::vector<Step>& steps) {
  StepId furthest = resumeLearning;  // the first one that is ever saved
  for (const std::string& name :
       {savedGame.Account().Record().tutorialStageGlobal, savedGame.Hero().Record().tutorialStage}) {
    const StepId saved = Find(name, steps);
    if (saved.name != name) LOG_ERROR("Unknown tutorial step \"{}\" in the save", name);
    if (saved.number > furthest.number) furthest = saved;
  }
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
