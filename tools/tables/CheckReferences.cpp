#include <algorithm>
#include <set>
#include <unordered_set>

#include "engine/core/Enumeration.h"
#include "tools/tables/Check.h"
#include "tools/tables/Names.h"

namespace tables {

namespace {

struct Key {
  const char* table;
  std::vector<std::string_view> columns;
};

// What tells the rows of a table apart.
const Key keys[] = {
    {"DestructiblesLoot", {"Level"}},
    {"CreatureSkillEffectGroups", {"EffectGroupID"}},
    {"MonsterAttacks", {"Id"}},
    {"MonsterSkillEffects", {"SkillGroupID", "EffectGroupID", "SkillLevel"}},
    {"MonsterSkillGroups", {"Id"}},
    {"MonsterSkills", {"SkillGroupID", "Level"}},
    {"PlayerAttackAnimations", {"AnimationID"}},
    {"PlayerAttackResources", {"ResourceID"}},
    {"PlayerAttacks", {"AttackID"}},
    {"PlayerSkillEffects", {"SkillGroupID", "EffectGroupID", "SkillLevel"}},
    {"PlayerSkillGroups", {"SkillGroupID"}},
    {"PlayerSkillInfo", {"SkillGroupID", "LocaleID"}},
    {"PlayerSkillLeveling", {"SkillGroupID", "Level"}},
    {"PlayerSkills", {"SkillGroupID", "SkillLevel"}},
    {"CompanionBuffs", {"CompanionID", "Type"}},
    {"Companions", {"ID"}},
    {"Achievements", {"TaskId"}},
    {"AchievementsLevels", {"TaskId", "Count"}},
    {"DailyQuests", {"TaskId"}},
    {"ShopItem", {"Name"}},
    {"ImprovedRewardChest", {"ID"}},
    {"InvasionPortalsBosses", {"Id"}},
    {"InvasionPortalsBossLevels", {"LevelDelta"}},
    {"InvasionPortalsRewards", {"ID"}},
    {"CountOfAttributes", {"Rarity"}},
    {"EquipmentPrices", {"ItemLevel", "ItemType"}},
    {"ImplicitParameterPenalty", {"Rarity"}},
    {"ParameterMax", {"Level"}},
    {"ParameterPercentMax", {"Parameter"}},
    {"ResourceTierUpgrade", {"Rarity"}},
    {"EquipmentMods", {"Level", "Gear"}},
    {"EquipmentTiers", {"Id"}},
    {"ItemRarity", {"Rarity"}},
    {"LinkedMods", {"Parameter"}},
    {"ParameterTypes", {"Parameter"}},
    {"Sharpening", {"Level"}},
    {"ShopCurrency", {"Key"}},
    {"ShopDiscountChances", {"Discount"}},
    {"ShopProducts", {"ProductID"}},
    {"ShopRefreshPrices", {"PlayerLevel"}},
    {"DoubleGems", {"Level"}},
    {"Gems", {"Level"}},
    {"SocketingPrice", {"SocketNumber"}},
    {"KillingSpree", {"Kills"}},
    {"Dungeons", {"Id"}},
    {"EliteMonstersMultipliers", {"Level"}},
    {"MonsterBaseParameters", {"Level", "Type"}},
    {"MonsterParameters", {"Id", "Level"}},
    {"AttributesBase", {"Class", "Level"}},
    {"Leveling", {"Level"}},
    {"PlayerParameters", {"Class"}},
    {"PlayerPower", {"Parameter"}},
    {"PrivacyPolicy", {"Version"}},
    {"RewardChest", {"Key"}},
    {"Advertisments", {"ID"}},
    {"SpecialOffers", {"ID"}},
    {"SocketUnlockLevel", {"GearType"}},
    {"SpecialEquipmentSets", {"ID"}},
    {"SpecialShopProducts", {"ID"}},
    {"TokensParameters", {"TokenType"}},
    {"TowerDungeons", {"Id"}},
    {"TowerRewards", {"Id"}},
    {"ShopCurrenciesMultiplier", {"Level"}},
    {"ItemRaritiesPriceMultiplier", {"Rarity"}},
};

struct Reference {
  std::string_view table, column, target, targetColumn;
};

const Reference references[] = {
    {"CreatureSkillEffectGroups", "ResourceID", "PlayerAttackResources", "ResourceID"},
    {"MonsterAttacks", "MonsterId", "MonsterParameters", "Id"},
    {"MonsterSkillEffects", "SkillGroupID", "MonsterSkillGroups", "Id"},
    {"MonsterSkillEffects", "EffectGroupID", "CreatureSkillEffectGroups", "EffectGroupID"},
    {"MonsterSkillGroups", "MonsterId", "MonsterParameters", "Id"},
    {"MonsterSkillGroups", "ResourceID", "PlayerAttackResources", "ResourceID"},
    {"MonsterSkills", "SkillGroupID", "MonsterSkillGroups", "Id"},
    {"PlayerAttacks", "AnimationID", "PlayerAttackAnimations", "AnimationID"},
    {"PlayerAttacks", "ResourceID", "PlayerAttackResources", "ResourceID"},
    {"PlayerSkillEffects", "SkillGroupID", "PlayerSkillGroups", "SkillGroupID"},
    {"PlayerSkillEffects", "EffectGroupID", "CreatureSkillEffectGroups", "EffectGroupID"},
    {"PlayerSkillGroups", "AnimationID", "PlayerAttackAnimations", "AnimationID"},
    {"PlayerSkillGroups", "ResourceID", "PlayerAttackResources", "ResourceID"},
    {"PlayerSkillInfo", "SkillGroupID", "PlayerSkillGroups", "SkillGroupID"},
    {"PlayerSkillInfo", "EffectGroupID", "CreatureSkillEffectGroups", "EffectGroupID"},
    {"PlayerSkillLeveling", "SkillGroupID", "PlayerSkillGroups", "SkillGroupID"},
    {"PlayerSkills", "SkillGroupID", "PlayerSkillGroups", "SkillGroupID"},
    {"CompanionBuffs", "CompanionID", "Companions", "ID"},
    {"AchievementsLevels", "TaskId", "Achievements", "TaskId"},
    {"InvasionPortalsBosses", "Id", "MonsterParameters", "Id"},
    {"InvasionPortalsRewards", "ChestName", "ImprovedRewardChest", "ID"},
    {"Dungeons", "BossID", "MonsterParameters", "Id"},
    {"Dungeons", "BossChestName", "RewardChest", "Key"},
    {"MazeBosses", "ID", "MonsterParameters", "Id"},
    {"MazeBosses", "ChestName", "RewardChest", "Key"},
    {"TowerDungeons", "Id", "TowerRewards", "Id"},
    {"TowerRewards", "ChestName", "RewardChest", "Key"},
    {"SpecialOffers", "SpecialShopProductID", "SpecialShopProducts", "ID"},
    {"SpecialEquipmentSets", "Helmet", "EquipmentTiers", "Id"},
    {"SpecialEquipmentSets", "BodyArmor", "EquipmentTiers", "Id"},
    {"SpecialEquipmentSets", "Armguard", "EquipmentTiers", "Id"},
    {"SpecialEquipmentSets", "Pants", "EquipmentTiers", "Id"},
    {"SpecialEquipmentSets", "Weapon", "EquipmentTiers", "Id"},
    {"SpecialEquipmentSets", "Offhand", "EquipmentTiers", "Id"},
    {"SpecialEquipmentSets", "Amulet", "EquipmentTiers", "Id"},
    {"SpecialEquipmentSets", "Ring", "EquipmentTiers", "Id"},
};

struct Text {
  std::string_view table, column, term;  // the value stands for the "*"
};

const Text texts[] = {
    {"CreatureSkillEffectGroups", "LocaleID", "*"},
    {"MonsterSkillGroups", "Id", "monsterskill_*"},
    {"PlayerSkillGroups", "LocaleID", "*"},
    {"PlayerSkillGroups", "LocaleID", "*_description"},
    {"PlayerSkillInfo", "LocaleID", "*"},
    {"CompanionBuffs", "ID", "companion_skill_*_name"},
    {"CompanionBuffs", "ID", "companion_skill_*_description"},
    {"Achievements", "TitleLocaleID", "*"},
    {"Achievements", "TitleLocaleID", "*_description"},
    {"DailyQuests", "TitleLocaleID", "*"},
    {"DailyQuests", "TitleLocaleID", "*_description"},
    {"InvasionPortalsBosses", "Id", "monster_*_description"},
    {"EquipmentTiers", "NameKey", "*"},
    {"KillingSpree", "LocaleKey", "*"},
    {"Dungeons", "LocaleID", "*"},
    {"TowerDungeons", "LocaleID", "*"},
    {"MazeBosses", "ID", "monster_*_description"},
    {"MonsterParameters", "Id", "monster_*"},
    {"PlayerParameters", "Id", "character_*"},
    {"PlayerParameters", "Id", "character_*_description"},
    {"Advertisments", "LocaleID", "*"},
    {"DailyNotifications", "AnyText", "*"},
    {"DailyNotifications", "DwarfText", "*"},
    {"DailyNotifications", "DrowText", "*"},
};

std::set<std::string> Values(const PlainTable& table, std::string_view name) {
  const size_t column = table.Column(name);
  std::set<std::string> values;
  for (const auto& row : table.rows) values.insert(row[column]);
  return values;
}

// Chests stand in one value, parted by commas; blanks don't count.
std::vector<std::string> Parts(const std::string& list) {
  std::vector<std::string> parts(1);
  for (char letter : list) {
    if (letter == ',')
      parts.emplace_back();
    else if (letter != ' ')
      parts.back() += letter;
  }
  return parts;
}

}  // namespace

void CheckKeys(const PlainTables& tables, Faults& faults) {
  for (const Key& key : keys) {
    const PlainTable& table = tables[key.table];
    std::vector<size_t> columns;
    for (std::string_view column : key.columns) columns.push_back(table.Column(column));

    std::unordered_set<std::string> known;
    for (const auto& row : table.rows) {
      std::string text;
      for (size_t column : columns) text.append(" ").append(row[column]);
      faults.Unless(known.insert(text).second, "{}{} is there twice", table.name, text);
    }
  }
}

void CheckReferences(const PlainTables& tables, Faults& faults) {
  for (const Reference& reference : references) {
    const std::set<std::string> known = Values(tables[reference.target], reference.targetColumn);
    for (const std::string& value : Values(tables[reference.table], reference.column)) {
      if (value.empty()) continue;
      for (const std::string& part : Parts(value))
        faults.Unless(known.contains(part), "{}: {} \"{}\" is not in {}", reference.table, reference.column, part,
                      reference.target);
    }
  }
}

void CheckTexts(const PlainTables& tables, const engine::Terms& terms, Faults& faults) {
  const auto needs = [&](const std::string& term) { faults.Unless(terms.contains(term), "No text for {}", term); };

  for (const Text& text : texts) {
    const size_t star = text.term.find('*');
    for (const std::string& value : Values(tables[text.table], text.column)) {
      if (!value.empty()) needs(std::string(text.term).replace(star, 1, value));
    }
  }
  const PlainTable& products = tables["SpecialShopProducts"];
  for (const auto& row : products.rows) {
    const std::string kind = row[products.Column("ProductClass")] == "Companion" ? "companion" : "equipmentset";
    const std::string term = fmt::format("specialshop_{}_{}", kind, row[products.Column("ID")]);
    needs(term + "_name");
    needs(term + "_description");
  }
  for (const auto& parameter : engine::Members<config::ParameterEnum>()) {
    needs("creatureparams_" + LowerName(parameter.value));
    needs("creatureparams_" + LowerName(parameter.value) + "_description");
  }
  for (const auto& slot : engine::Members<config::GearTypeEnum>()) needs("slot_" + LowerName(slot.value));
  for (config::RarityEnum rarity : config::Rarity::GetRarities(true)) needs("rarity_" + LowerName(rarity));
}

}  // namespace tables
