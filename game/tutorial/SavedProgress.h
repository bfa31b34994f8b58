#pragma once
#include "game/tutorial/Step.h"

namespace model {
class SavedGame;
}

namespace tutorial {

// The save contains two steps with which the next session can start: one for the hero, and one for all heroes of the
// account. The one that is further ahead counts, because the player needn't learn anything twice.
StepId LoadStep(model::SavedGame& savedGame);

void SaveStep(const Step& step, model::SavedGame& savedGame);

std::string_view NameInSave(StepId step);  // of a step with which a session can start

// Whether `SaveStep` also saves it for the account.
bool CountsForAllHeroes(const Step& step);

}  // namespace tutorial
