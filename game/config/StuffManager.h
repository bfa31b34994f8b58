#pragma once
#include <string>
#include <vector>

#include "engine/core/OrderedMap.h"
#include "game/config/StuffTables.h"

namespace config {

// Lookups that several makers of items and creatures share.
class StuffManager {
 public:
  explicit StuffManager(const StuffTables& stuff) : stuff(stuff) {}

  int ClampLevel(int level) const { return stuff.Levels.Clamp(level); }
  int ClampMonsterLevel(int level) const { return stuff.MonsterLevels.Clamp(level); }

  // Gear
  const GearBase& GetGearBase(GearTypeEnum type, int level) const;  // of the nearest level that has a row
  int GetAttributeBaseValue(GearTypeEnum type, int level) const;
  float GetQualityMultiplier(int quality) const;  // 1 before the first sharpening
  float GetImplicitParameterPenalty(RarityEnum rarity) const { return stuff.ImplicitParameterPenalty.At(rarity); }
  int GetAttributesCount(RarityEnum rarity) const { return stuff.CountOfAttributes.At(rarity); }
  const By<RarityEnum, float>& GetItemRarityWeights(bool isBoss) const;

  // Monsters
  std::vector<std::string> GetMonstersIdsNotResourcePath(MonsterType type, MonsterClass monsterClass) const;
  std::vector<std::string> GetSkillIDs(const std::string& monsterId, int level) const;  // that it has by then
  // How many of each type can be met in a row of packs.
  By<MonsterType, int> GetMonstersCounts() const;
  // Keeps the first of each ordinary type that exists; throws when a type is missing.
  std::vector<MonsterSignature> ClampMonsterSignatures(const std::vector<MonsterSignature>& signatures) const;

 private:
  const StuffTables& stuff;
};

}  // namespace config
