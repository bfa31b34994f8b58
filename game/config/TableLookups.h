#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/core/OrderedMap.h"
#include "game/config/Tables.h"

namespace config {

struct MonsterSignature;

// Lookups shared by the code that creates items and creatures.
class TableLookups {
 public:
  explicit TableLookups(const Tables& tables) : tables(tables) {}

  int ClampLevel(int level) const { return tables.levels.Clamp(level); }
  int ClampMonsterLevel(int level) const { return tables.monsterLevels.Clamp(level); }

  // Gear
  const GearBase& GetGearBase(GearTypeEnum type, int level) const;  // of the nearest level that has a row
  int GetAttributeBaseValue(GearTypeEnum type, int level) const;
  float GetSharpnessFactor(int sharpness) const;  // 1 if never sharpened
  // The factor by which rarity raises the stat that all gear of a slot has.
  float GetImplicitParameterFactor(RarityEnum rarity) const { return tables.implicitParameterPenalty.At(rarity); }
  int GetAttributesCount(RarityEnum rarity) const { return tables.countOfAttributes.At(rarity); }
  const By<RarityEnum, float>& GetItemRarityWeights(bool isBoss) const;
  // How much one point adds to the hero's power. An attribute adds to it through the parameters that it raises.
  float GetPower(ParameterEnum parameter) const;
  float GetPower(AttributeEnum attribute) const;

  // Monsters
  std::vector<std::string> GetMonsterIds(MonsterType type, MonsterClass monsterClass) const;
  std::vector<std::string> GetSkillIDs(const std::string& monsterId, int level) const;  // available at this level
  // How many monsters of each type to preload: the highest number in any 6 consecutive packs.
  std::map<MonsterType, int> GetMonstersCounts() const;
  // Keeps the first signature for each ordinary monster type. Throws if one of these types is missing.
  std::vector<MonsterSignature> ClampMonsterSignatures(const std::vector<MonsterSignature>& signatures) const;

 private:
  const Tables& tables;
};

}  // namespace config
