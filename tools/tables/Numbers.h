/*
 * Holds the values that the tables are calculated from, and declares the function that reads them.
 * A field and its name in MEMBERS are all that the reader needs to ask for a value, so both must
 * be added together. The ending of a name matters as well, because it decides which range is
 * accepted.
 */
#pragma once
#include <filesystem>

#include "engine/core/Record.h"
#include "tools/tables/Faults.h"

namespace tables {

// The values in content/tables/lists/Numbers.txt, which explains each of them.
struct Numbers {
  // Dungeons is both the number of dungeons and the number of the last one. FirstScrolls applies
  // to the first dungeon, and Scrolls to the others.
  int Dungeons = 0, FirstScrolls = 0, Scrolls = 0, BossSouls = 0, GemLevel = 0;
  float ChestChance = 0, PitChance = 0, AltarChance = 0, StellaChance = 0;
  // Least and Most are factors of the experience for a kill, not amounts.
  float DestructibleChance = 0, DestructibleLeast = 0, DestructibleMost = 0;

  float Resistance = 0, Weakness = 0, HeavyResistance = 0;
  float MonsterCriticalChance = 0, MonsterCriticalDamage = 0;
  float EliteLife = 0, EliteDamage = 0, EliteExperience = 0, EliteScale = 0, BossBurn = 0;

  float MonsterLife = 0, MonsterLifeGrowth = 0, MonsterDamage = 0, MonsterDamageGrowth = 0;
  float KillExperience = 0, KillExperienceGrowth = 0, GearGrowth = 0, PercentGrowth = 0;
  float SkillDamage = 0, SkillDamageGrowth = 0, LongerBuffs = 0;
  float MinutesGrowth = 0, GoldKills = 0, UpgradeMinutes = 0, UpgradeShare = 0;

  float MaxKills = 0, SkillBurn = 0, SkillPrice = 0;

  float GearKills = 0, CraftingMinutes = 0;
  int SharpeningSteps = 0;
  float SharpeningGain = 0, SharpeningPrice = 0, SharpeningSouls = 0;

  int GemLevels = 0;
  float GemAttribute = 0, GemGrowth = 0, DoubleGemShare = 0, DoubleGemGrowth = 0, GemPrice = 0, GemPriceGrowth = 0;
  float GemChance = 0, GemChanceLoss = 0, GemLeastChance = 0, GemAddChance = 0;

  // ShopRefreshMinutes becomes a price through the gold earned per minute: 2 minutes at 50 gold
  // cost about 100.
  float ShopRefreshMinutes = 0, ShopPackGrowth = 0;

  // MazeLevel is the level of the first boss, and each further one is a level higher: 5 bosses
  // from level 10 on end at 14.
  int MazeBosses = 0, MazeLevel = 0, MazeSouls = 0;
  float MazePower = 0, MazePowerGrowth = 0, MazeMinutes = 0;

  // Two floors share a level: with a TowerLevel of 20, floors 1 and 2 have level 20, and floor 3
  // has 21.
  int TowerFloors = 0, TowerLevel = 0;
  float TowerMinutes = 0, TowerFirstLife = 0, TowerFirstDamage = 0;

  // A field that isn't named here would stay 0 without any fault, and its line in the file would
  // be reported as unknown.
  MEMBERS(Dungeons, FirstScrolls, Scrolls, BossSouls, GemLevel, ChestChance, PitChance, AltarChance, StellaChance,
          DestructibleChance, DestructibleLeast, DestructibleMost, Resistance, Weakness, HeavyResistance,
          MonsterCriticalChance, MonsterCriticalDamage, EliteLife, EliteDamage, EliteExperience, EliteScale, BossBurn,
          MonsterLife, MonsterLifeGrowth, MonsterDamage, MonsterDamageGrowth, KillExperience, KillExperienceGrowth,
          GearGrowth, PercentGrowth, SkillDamage, SkillDamageGrowth, LongerBuffs, MinutesGrowth, GoldKills,
          UpgradeMinutes, UpgradeShare, MaxKills, SkillBurn, SkillPrice, GearKills, CraftingMinutes, SharpeningSteps,
          SharpeningGain, SharpeningPrice, SharpeningSouls, GemLevels, GemAttribute, GemGrowth, DoubleGemShare,
          DoubleGemGrowth, GemPrice, GemPriceGrowth, GemChance, GemChanceLoss, GemLeastChance, GemAddChance,
          ShopRefreshMinutes, ShopPackGrowth, MazeBosses, MazeLevel, MazeSouls, MazePower, MazePowerGrowth, MazeMinutes,
          TowerFloors, TowerLevel, TowerMinutes, TowerFirstLife, TowerFirstDamage)
};

// Values that are missing, occur twice or make no sense are added to `faults`.
Numbers ReadNumbers(const std::filesystem::path& file, Faults& faults);

}  // namespace tables
