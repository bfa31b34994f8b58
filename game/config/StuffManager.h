#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/core/OrderedMap.h"
#include "game/config/StuffTables.h"

namespace config {

struct MonsterSignature;

// Lookups shared by the code that creates items and creatures.
class StuffManager {
 public:
  explicit StuffManager(const StuffTables& stuff) : stuff(stuff) {}

  int ClampLevel(int level) const { return stuff.Levels.Clamp(level); }
  int ClampMonsterLevel(int level) const { return stuff.MonsterLevels.Clamp(level); }

  // Gear
  const GearBase& GetGearBase(GearTypeEnum type, int level) const;  // of the nearest level that has a row
  int GetAttributeBaseValue(GearTypeEnum type, int level) const;
  float GetQualityMultiplier(int quality) const;  // 1 if never sharpened
  // The factor by which rarity raises the stat that all gear of a slot has.
  float GetImplicitParameterFactor(RarityEnum rarity) const { return stuff.ImplicitParameterPenalty.At(rarity); }
  int GetAttributesCount(RarityEnum rarity) const { return stuff.CountOfAttributes.At(rarity); }
  const By<RarityEnum, float>& GetItemRarityWeights(bool isBoss) const;

  // Monsters
  std::vector<std::string> GetMonsterIds(MonsterType type, MonsterClass monsterClass) const;
  std::vector<std::string> GetSkillIDs(const std::string& monsterId, int level) const;  // available at this level
  // How many monsters of each type to preload: the highest number in any 6 consecutive packs.
  std::map<MonsterType, int> GetMonstersCounts() const;
  // Keeps the first signature for each ordinary monster type. Throws if one of these types is missing.
  std::vector<MonsterSignature> ClampMonsterSignatures(const std::vector<MonsterSignature>& signatures) const;

 private:
  const StuffTables& stuff;
};

}  // namespace config
