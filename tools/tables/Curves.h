#pragma once
#include "game/config/PlayerClass.h"

// How the game grows. Everything that is not written out in content/tables follows from these; a change here reaches
// every table at once. Levels are those of heroes, items and monsters alike and begin at 1.
namespace tables {

constexpr config::PlayerClass heroClasses[] = {config::PlayerClass::Dwarf, config::PlayerClass::Drow};
constexpr int heroLevels = 50;
constexpr int monsterLevels = 60;  // the tower and the portals go beyond the hero
constexpr int skillLevels = 25;

float Grown(float rate, int level);  // rate^(level - 1)

float GearSize(int level);        // one item level is worth 13 %
float KillExperience(int level);  // of a melee monster; a point of it is also worth one gold
float MonsterLife(int level);     // of a melee monster too
float MonsterDamage(int level);   // in a second
float Minutes(int level);         // that a hero spends at a level
// Measured in evenings of two hours: the experience that a minute brings, in kills of melee monsters. From the second
// evening on it holds a share of the night before.
float KillsPerMinute(int level);
float GoldPerMinute(int level);  // that he earns there
float GoldPerLevel(int level);   // and in all of that level: prices are shares of it
float SkillDamage(int skillLevel);
float ShareMax(int level);  // what counts as 100 % of a composite parameter, against level 1

int Rounded(float value);  // halves go up
float Decimals(float value, int decimals);
int Price(float value);  // two digits that one can remember, and never free

}  // namespace tables
