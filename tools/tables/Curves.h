#pragma once
#include "game/config/PlayerClass.h"

// How the game grows. All tables that aren't written out in content/tables are calculated from these curves, so a
// change here affects all of them. Heroes, items and monsters use the same levels, starting at 1.
namespace tables {

constexpr config::PlayerClass heroClasses[] = {config::PlayerClass::Dwarf, config::PlayerClass::Drow};
constexpr int heroLevels = 50;
constexpr int monsterLevels = 60;  // more than heroes have, for the tower and the portals
constexpr int skillLevels = 25;
constexpr int levelsPerSharpening = 3;  // hero levels from one step of sharpening to the next

float Grown(float rate, int level);  // rate^(level - 1)

float GearPower(int level);       // stats of gear grow by 13 % per item level
float KillExperience(int level);  // for a melee monster; a point is also worth one gold
float MonsterLife(int level);     // of a melee monster
float MonsterDamage(int level);   // of a melee monster, per second
// Skills do more damage to ordinary monsters than to bosses: .8 means 80 % more. In return, these monsters have more
// life. This makes fights longer for heroes who don't use their skills, but not for those who do.
float SkillWeakness(int level);
constexpr int skilledHeroLevel = 10;  // from here on, it is greater, because players know their skills
constexpr int gemMonsterLevel = 30;   // and again from here on, because gems strengthen attacks, but not skills
// The same for bosses, before the factors of their type. To make up for the heroes' gems, they have more life from the
// first gem on, and deal more damage from `gemBossLevel` on, which is GemBossLevel in Numbers.txt. Ordinary monsters
// only follow some levels later.
float BossLife(int level);
float BossDamage(int level, int gemBossLevel);
float MinutesPerLevel(int level);  // that a hero spends at a level
// The experience gained per minute, in kills of melee monsters. Measured over evenings of two hours; from the second
// one on, this includes part of the offline progress made overnight.
float KillsPerMinute(int level);
float GoldPerMinute(int level);  // earned at this level
float GoldPerLevel(int level);   // earned during the whole level
// Prices of upgrades are fractions of this. In the first hour, it is all the gold of a level. Later levels take longer
// and longer, but upgrades don't get stronger, so only a quarter of the additional time counts.
float GoldForUpgrades(int level);
float SkillDamage(int skillLevel);
float PercentBase(int level);  // what counts as 100 % of a composite parameter, relative to level 1

int Rounded(float value);  // halves are rounded up
float Decimals(float value, int decimals);
int Price(float value);  // rounded to two digits, which are easy to remember; at least 1

}  // namespace tables
