#pragma once
#include "game/app/Gates.h"
#include "game/tutorial/Step.h"

namespace tutorial {

// Gates lock the features that the lessons have yet to introduce. Each gate opens when the tutorial reaches a certain
// step. Most then stay open for good; others only until a later step is over. Since the numbers of steps grow with the
// player's progress, that is a range of numbers.

// `progress` is the number of a step: see `Course::Progress`.
bool IsInRange(app::Gate gate, int progress);

// The hero can't die in the fight of a lesson, because the player has to win it. Everywhere else, they can.
bool IsHeroSafe(const Step& step);

// Opens and closes all gates for the current step.
void SetGates(app::Gates& gates, const Step& step, int progress);

// Sets the hero levels that players need for the lessons on locked features.
void SetLevels(app::Gates& gates, const std::vector<Step>& steps);

}  // namespace tutorial
