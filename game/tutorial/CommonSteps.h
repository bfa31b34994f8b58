#pragma once
#include <initializer_list>

#include "game/tutorial/Step.h"

// Steps that several lessons have in common
namespace tutorial {

// If the player has quit in the middle of the tutorial, the next session starts with one of these: see
// `Step::resumeAt`. At first, the hall is locked, and sessions start in the dungeon. Later, they start in the hall.
// There, the player may first have to read the report on their offline progress. `next` is the step that follows.
Step ResumeInDungeon(StepId id, StepId next);
Step ResumeInHall(StepId id, StepId next);

// The player fights a boss instead of going on with the lesson. The hero can die. The detour ends when the player has
// closed the window with the result.
Step FightBoss(StepId id);

std::vector<Step> Join(std::initializer_list<std::vector<Step>> lists);  // one after another

}  // namespace tutorial
