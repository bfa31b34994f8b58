#pragma once

namespace model {
class Character;
}

namespace creatures {

class BaseMonster;

// What follows from a kill. A boss who falls after the hero has earned him nothing.
void RewardKill(BaseMonster& monster);

bool IsLastOfPack(const BaseMonster& monster);  // all others have fallen

// A hero learns less from those who are below him: the experience counts as that of his dungeon.
int LearntFrom(float experience, float multiplier, int levelsAbove);

// Whoever has not fought a king yet finds no scrolls: what he learns until level 3 opens the portal.
int ScrollsOfBeginner(const model::Character& hero, int needed);

}  // namespace creatures
