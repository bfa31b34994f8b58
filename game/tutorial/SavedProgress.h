#pragma once
#include "game/tutorial/Step.h"

namespace model {
class SavedGame;
}

namespace tutorial {

// The save contains two steps with which the next session can start: one for the hero, and one for all heroes of the
// account. The one that is further ahead counts, because the player needn't learn anything twice.
StepId LoadStep(model::SavedGame& savedGame, const std::vector<Step>& steps);

void SaveStep(StepId resumeAt, model::SavedGame& savedGame, const std::vector<Step>& steps);

// Whether `SaveStep` also saves it for the account.
bool CountsForAllHeroes(StepId resumeAt, const std::vector<Step>& steps);

}  // namespace tutorial
