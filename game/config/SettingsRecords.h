#pragma once
#include "engine/core/Record.h"

// Tables with a single row.
namespace config {

// Parameters for simulating progress while the game is closed. Times are in minutes: at most ContinueTime is rewarded,
// and the player sees a summary from SimulationTime on. Melee, Range, Heavy and Zerg are the kills per minute that are
// rewarded; KillsPerMin is only the number shown. The values from AvgPackSize to MaxWeight aren't used.
struct OfflineModeParametersRow {
  int KillsPerMin = 0, AvgPackSize = 0;
  float TimeBetweenPacks = 0, SplashDeaths = 0, MinWeight = 0, MaxWeight = 0, ContinueTime = 0;
  float SimulationTime = 0, Melee = 0, Range = 0, Heavy = 0, Zerg = 0, ExperienceMultiplier = 0;
  MEMBERS(KillsPerMin, AvgPackSize, TimeBetweenPacks, SplashDeaths, MinWeight, MaxWeight, ContinueTime, SimulationTime,
          Melee, Range, Heavy, Zerg, ExperienceMultiplier)
};

struct FortuneWheelRow {
  int UnlockLevel = 0, SpinHardPrice = 0, FreeSpinsMaxCount = 0, AdSpinsMaxCount = 0;
  MEMBERS(UnlockLevel, SpinHardPrice, FreeSpinsMaxCount, AdSpinsMaxCount)
};

struct UniqueConstantsRow {
  bool EnableLevelBasedExperience = false;
  double LootSellingNerf = 0;  // multiplier for all sell prices
  bool EnableArena = true;
  MEMBERS(EnableLevelBasedExperience, LootSellingNerf, EnableArena)
};

}  // namespace config
