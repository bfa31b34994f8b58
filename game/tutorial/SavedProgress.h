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
bool CountsForAllHeroes(StepId resumeAt);  // if not, `SaveStep` only saves it for the current hero

}  // namespace tutorial
