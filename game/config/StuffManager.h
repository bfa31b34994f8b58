#pragma once
#include "game/config/StuffTables.h"

namespace config {

// Lookups that several makers of items and creatures share.
class StuffManager {
 public:
  explicit StuffManager(const StuffTables& stuff) : stuff(stuff) {}

  int ClampLevel(int level) const { return stuff.Levels.Clamp(level); }
  int ClampMonsterLevel(int level) const { return stuff.MonsterLevels.Clamp(level); }
  const GearBase& GetGearBase(GearTypeEnum type, int level) const;  // of the nearest level that has a row
  float GetImplicitParameterPenalty(RarityEnum rarity) const { return stuff.ImplcitParameterPenalty.At(rarity); }

 private:
  const StuffTables& stuff;
};

}  // namespace config
