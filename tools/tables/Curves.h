#pragma once
#include <optional>
#include <vector>

#include "engine/core/Record.h"
#include "game/config/PlayerClass.h"
#include "tools/tables/Numbers.h"

// How the game grows. All tables that aren't written out in content/tables are calculated from these curves, so a
// change here affects all of them. Heroes, items and monsters use the same levels, starting at 1.
namespace tables {

constexpr config::PlayerClass heroClasses[] = {config::PlayerClass::Dwarf, config::PlayerClass::Drow};
constexpr int heroLevels = 50;
constexpr int monsterLevels = 60;  // more than heroes have, for the last dungeons, the tower and the portals
constexpr int skillLevels = 25;
constexpr int levelsPerSharpening = 3;  // hero levels from one step of sharpening to the next

// The curves in content/tables/lists/Curves.txt, which explains each of them.
enum class Curve {
  // Added to the Difficulty in FirstLevels.txt
  MonsterDifficulty,
  BossDifficulty,
  // Factors
  BossLife,
  FightLength,
  HeavyDamage,
  SkillWeakness,
  HeavyWeakness,
  SkillDamage,
  // Amounts
  VictoryMinutes,
  KillsPerMinute
};

// A row of Curves.txt: adds Change at each level from From to To.
struct CurveChange {
  tables::Curve Curve{};
  int From = 0, To = 0;
  float Change = 0;
  MEMBERS(Curve, From, To, Change)
};

// A row of FirstLevels.txt.
struct FirstLevel {
  int Level = 0;
  float Difficulty = 0, Minutes = 0;
  std::optional<int> Experience;  // calculated if there is none
  MEMBERS(Level, Difficulty, Minutes, Experience)
};

// Calculates everything that depends on the level from Curves.txt, FirstLevels.txt and the growth in Numbers.txt.
class Curves {
 public:
  Curves() = default;
  Curves(const Numbers& numbers, std::vector<FirstLevel> firstLevels, std::vector<CurveChange> changes);

  float At(Curve curve, int level) const;

  float GearPower(int level) const;       // factor of all stats of gear
  float KillExperience(int level) const;  // for a melee monster; a point is also worth one gold
  float MonsterLife(int level) const;     // of a melee monster
  float MonsterDamage(int level) const;   // of a melee monster, per second
  float BossLife(int level) const;        // before the factors in Bosses.txt, like the damage
  float BossDamage(int level) const;
  float SkillDamage(int skillLevel) const;
  float PercentBase(int level) const;  // factor of the armour, evasion and so on that count as 100 % at this level

  float MinutesPerLevel(int level) const;               // that a hero spends at a level
  float DungeonsPerLevel(int level) const;              // won at this level
  std::optional<int> FirstExperience(int level) const;  // the total that one of the first levels requires
  float GoldPerMinute(int level) const;                 // earned at this level
  float GoldPerLevel(int level) const;                  // earned during the whole level
  float GoldForUpgrades(int level) const;               // prices of upgrades are fractions of this

 private:
  float Difficulty(int level) const;
  float Life(int level) const;
  float Damage(float difficulty, int level) const;

  Numbers numbers;
  std::vector<FirstLevel> firstLevels;
  std::vector<CurveChange> changes;
};

float Grown(float rate, int level);  // rate^(level - 1)

int Rounded(float value);  // halves are rounded up
float Decimals(float value, int decimals);
int Price(float value);  // rounded to two digits, which are easy to remember; at least 1

}  // namespace tables
