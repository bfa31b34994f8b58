#pragma once

namespace creatures {

class BaseMonster;

// What follows from a kill. A boss who falls after the hero has earned him nothing.
void RewardKill(BaseMonster& monster);

// A hero learns less from those who are below him: the experience counts as that of his dungeon.
int LearntFrom(float experience, float multiplier, int levelsAbove);

}  // namespace creatures
