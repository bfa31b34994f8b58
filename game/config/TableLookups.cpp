/*
 * Answers questions about gear, hero power and monsters from tables that it reads but doesn't own,
 * so they must outlive it. Gear and rarity queries go by key, skill queries use the index prepared
 * for each monster, and several others scan rows in the order of the document. Some build on
 * others: signatures, for example, are checked with the search for monster ids.
 */
#include "game/config/TableLookups.h"

#include <fmt/ranges.h>

#include <algorithm>
#include <cstdlib>

#include "engine/core/Text.h"
#include "game/config/Bases.h"
#include "game/config/HeroRecords.h"
#include "game/config/Locations.h"
#include "game/config/MonsterRecords.h"
#include "game/config/SkillDefinitions.h"

namespace config {

// Gear

const GearBase& TableLookups::GetGearBase(GearTypeEnum type, int level) const {
  // Only the level falls back to a neighbour, not the slot: once a level is chosen, its row for
  // `type` has to exist.
  level = ClampLevel(level);
  if (const auto* slots = tables.gearBases.Find(level)) return slots->At(type);

  const By<GearTypeEnum, GearBase>* nearest = nullptr;
  int distance = 0;
  for (const auto& [rowLevel, slots] : tables.gearBases) {
    // Skipping equal distances lets the first row in the document win a tie: for level 15 with
    // rows at 10 and 20, the one listed first is used.
    if (nearest && std::abs(rowLevel - level) >= distance) continue;
    nearest = &slots;
    distance = std::abs(rowLevel - level);
  }
  if (!nearest) throw std::runtime_error(fmt::format("Couldn't find any suitable gear base around level {}.", level));
  return nearest->At(type);
}

int TableLookups::GetAttributeBaseValue(GearTypeEnum type, int level) const {
  return static_cast<int>(GetGearBase(type, level).attributeValue);
}

float TableLookups::GetSharpnessFactor(int sharpness) const {
  return sharpness == 0 ? 1 : tables.sharpening.GetStep(sharpness).multiplier;
}

const By<RarityEnum, float>& TableLookups::GetItemRarityWeights(bool isBoss) const {
  return isBoss ? tables.itemBossRarityWeights : tables.itemRarityWeights;
}

float TableLookups::GetPower(ParameterEnum parameter) const {
  const PlayerPowerRow* row = tables.playerPower.Find(parameter);
  return row ? row->Multiplier : 0;
}

float TableLookups::GetPower(AttributeEnum attribute) const {
  float power = 0;
  for (const LinkedModsRow& link : tables.linkedMods) {
    // A parameter without a power row adds 0. A multiplier of 2 and a power of 0.5 add 1.
    if (link.Attribute == attribute) power += link.Multiplier * GetPower(link.Parameter);
  }
  return power;
}

// Monsters

std::vector<std::string> TableLookups::GetMonsterIds(MonsterType type, MonsterClass monsterClass) const {
  std::vector<std::string> ids;
  for (const MonsterParametersRow& row : tables.monstersParameters) {
    if (row.Type == type && row.Class == monsterClass) ids.push_back(row.Id);
  }
  return ids;
}

std::vector<std::string> TableLookups::GetSkillIDs(const std::string& monsterId, int level) const {
  std::vector<std::string> ids;
  for (const MonsterSkillGroup* skill : tables.monsters.At(monsterId).skills) {
    if (MonsterAttackTables::IsSkillAvailable(*skill, level)) ids.push_back(skill->GroupID());
  }
  return ids;
}

std::map<MonsterType, int> TableLookups::GetMonstersCounts() const {
  constexpr size_t mobPackMaxCount = 6;
  static constexpr std::pair<MonsterType, int MobPackGenerationRow::*> columns[] = {
      {MonsterType::Melee, &MobPackGenerationRow::Meele},
      {MonsterType::Range, &MobPackGenerationRow::Range},
      {MonsterType::Heavy, &MobPackGenerationRow::Tank},
      {MonsterType::Zerg, &MobPackGenerationRow::Zerg},
  };
  const auto& packs = tables.mobPackGeneration;
  std::map<MonsterType, int> maxCounts;
  for (const auto& [type, member] : columns) {
    int& highest = maxCounts[type];
    for (size_t first = 0; first < packs.size(); ++first) {
      int sum = 0;
      // The window wraps around the end of the list, so with fewer than 6 packs some count more
      // than once: packs with 1 and 3 give 1+3+1+3+1+3 = 12. Without packs this line isn't
      // reached, so there is no modulo by zero and the count is 0.
      for (size_t i = 0; i < mobPackMaxCount; ++i) sum += packs[(first + i) % packs.size()].*member;
      highest = std::max(highest, sum);
    }
  }
  return maxCounts;
}

std::vector<MonsterSignature> TableLookups::ClampMonsterSignatures(
    const std::vector<MonsterSignature>& signatures) const {
  std::vector required{MonsterType::Heavy, MonsterType::Melee, MonsterType::Range, MonsterType::Zerg};
  std::vector<MonsterSignature> found;
  for (const MonsterSignature& signature : signatures) {
    // Skipped before its type is ticked off, so a later signature of that type can still fill the
    // place.
    if (GetMonsterIds(signature.type, signature.monsterClass).empty()) continue;
    // Erases 1 element the first time a type occurs and 0 for repeats or types that aren't
    // required.
    if (std::erase(required, signature.type) > 0) found.push_back(signature);
  }
  if (required.empty()) return found;

  std::vector<std::string> names;
  for (const MonsterType type : required) names.emplace_back(engine::NameOf(type));
  throw std::runtime_error(fmt::format("Invalid monster signatures. Required: [{}]", fmt::join(names, ", ")));
}

}  // namespace config
