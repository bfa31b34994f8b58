#pragma once
#include <initializer_list>

#include "game/tutorial/Step.h"

// Steps that several lessons have in common. In each function, `next` is the step that follows.
namespace tutorial {

// If the player has quit in the middle of the tutorial, the next session starts with such a step: see `Step::resumeAt`.
// It waits until the game has loaded, and the player has read the report on their offline progress, if there is one.
Step Resume(StepId id, StepId next);

// The player fights a boss instead of going on with the lesson. The hero can die. The detour ends when the player has
// closed the window with the result.
Step FightBoss(StepId id);

std::vector<Step> Join(std::initializer_list<std::vector<Step>> lists);  // one after another

}  // namespace tutorial
