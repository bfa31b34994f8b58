#pragma once

namespace model {
class Character;
}

namespace creatures {

class BaseMonster;

// Grants experience and loot for a kill, and may win the fight. A boss that dies after the hero gives nothing.
void RewardKill(BaseMonster& monster);

bool IsLastOfPack(const BaseMonster& monster);  // the rest of its pack is dead

// Experience for a kill. It shrinks with every level that the hero is above the dungeon.
int ExperienceForKill(float experience, float multiplier, int levelsAbove);

// Scrolls open the portal to the boss. Before their first boss, heroes don't find any. Instead, they earn scrolls
// with experience, and have the `needed` number at level 3.
int BeginnerScrolls(const model::Character& hero, int needed);

}  // namespace creatures
