#pragma once
#include <initializer_list>

#include "game/tutorial/Step.h"

// Steps that several lessons have in common. In each function, `next` is the step that follows.
namespace tutorial {

// If the hero has made progress while the game was closed, the player reads the report about it.
Step ReadOfflineReport(StepId id, StepId next);

// The player fights a boss instead of going on with the lesson. The hero can die. The detour ends when the player has
// closed the window with the result.
Step FightBoss(StepId id);

std::vector<Step> Join(std::initializer_list<std::vector<Step>> lists);  // one after another

}  // namespace tutorial
