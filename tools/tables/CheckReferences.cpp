/*
 * Checks rules that are the same for many tables: keys must be unique, certain values must be
 * above 0, and a value that refers to another table must exist there. The rules are data, in the
 * three lists below, and a short loop over each list applies them. For this, the tables come in a
 * plain form, where rows are lists of texts and columns are found by name. All three checks name a
 * row in the same way, by its key, so a fault can be traced to its row.
 */
#include <algorithm>
#include <unordered_set>

#include "engine/core/Text.h"
#include "tools/tables/Check.h"

namespace tables {

namespace {

// A table and some of its columns. What is required of the columns depends on the list in which
// this stands: together they identify a row, or each of them must be above 0.
struct Columns {
  std::string_view table;
  std::vector<std::string_view> columns;
};

// The columns that identify a table's rows.
const Columns keys[] = {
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
    {"MazeBosses", {"Level"}},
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
    {"PromotionsList", {"Id"}},
};

// Values that, at 0 or below, would make something free, kill, stop or divide by zero.
const Columns aboveZero[] = {
    {"CompanionBuffs", {"Value"}},
    {"AchievementsLevels", {"Count", "RewardCount"}},
    {"DailyQuests", {"N", "RewardCount"}},
    {"ShopItem", {"Amount", "Price"}},
    {"InvasionPortalsRewards", {"Crystals"}},
    {"CountOfAttributes", {"Count"}},
    {"EquipmentPrices", {"Price", "CraftingPrice"}},
    {"ImplicitParameterPenalty", {"Value"}},
    {"ResourceTierUpgrade", {"Result", "Price"}},
    {"EquipmentMods", {"Parameter"}},
    {"LinkedMods", {"Multiplier"}},
    {"ShopCurrency", {"Quantity", "PriceUsd"}},
    {"WheelAwards", {"Quantity"}},
    {"FortuneWheelParameters", {"SpinHardPrice"}},
    {"SocketingPrice", {"UnlockSoftPrice"}},
    {"KillingSpree", {"Kills"}},
    {"OfflineModeParameters", {"KillsPerMin", "ContinueTime", "SimulationTime", "ExperienceMultiplier"}},
    {"MonsterBaseParameters", {"Life", "DamagePerSecond", "Experience"}},
    {"MonsterParameters",
     {"LifeMultiplier", "DamageMultiplier", "MoveSpeed", "VisionRange", "Radius", "MinScale", "MaxScale"}},
    {"AttributesBase", {"Strength", "Endurance", "Intelligence", "Dexterity"}},
    {"SpecialShopProducts", {"PriceUsd"}},
    {"TokensParameters", {"DailyGain", "SoftCap"}},
    {"ItemRaritiesPriceMultiplier", {"Multiplier"}},
    {"ArenaConfig", {"MaxFightTokens", "FightTokenPrice", "MaxRefreshTokens", "RefreshTokenPrice"}},
};

// Each value in the column of the table must occur in the target column of the target table. This
// works in one direction only: a target that nobody refers to is no fault.
struct Reference {
  std::string_view table, column, target, targetColumn;
};

// Where both directions matter, there are two entries: an achievement needs levels, and levels
// need an achievement. TowerDungeons has just one, so each floor needs a reward with its Id, but a
// reward without a floor passes. The compiler can't check these names, so when a table or a column
// is renamed, the lists here must follow.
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
    {"Achievements", "TaskId", "AchievementsLevels", "TaskId"},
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
    {"PromotionsList", "ProductIds", "ShopCurrency", "Key"},
};

}  // namespace

// Gives the name of a row for messages, made of the table and the values of its key. CheckKeys
// also compares these names to find duplicates, so the name must contain every column of the key.
// A change that shortens it, for example by leaving out the level, would make different rows look
// the same.
std::string NameOfRow(const PlainTable& table, const std::vector<std::string>& row) {
  const auto key = std::ranges::find(keys, table.name, &Columns::table);
  // Tables without an entry in the list of keys, such as WheelAwards or ArenaConfig, are named by
  // their first column. Such a name may fit several rows. That does no harm, as CheckKeys only
  // visits tables that have an entry.
  if (key == std::end(keys)) return fmt::format("{} {}", table.name, row.front());
  std::string name = table.name;
  // The row of MonsterSkills with the group "bite" and the level 3 becomes "MonsterSkills bite 3".
  for (std::string_view column : key->columns) name.append(" ").append(row[table.Column(column)]);
  return name;
}

// Two rows are duplicates if all columns of their key agree. The same SkillGroupID may thus occur
// many times in MonsterSkills, as long as the Level differs.
void CheckKeys(const PlainTables& tables, Faults& faults) {
  for (const Columns& key : keys) {
    const PlainTable& table = tables[key.table];
    // Begins empty for each table.
    std::unordered_set<std::string> names;
    for (const auto& row : table.rows) {
      const std::string name = NameOfRow(table, row);
      // The first row with a name passes and each later one is reported, so three equal rows give
      // two faults.
      faults.Require(names.insert(name).second, "{} occurs twice", name);
    }
  }
}

// Tests each listed column by itself, so a row with two bad values gives two faults.
void CheckValues(const PlainTables& tables, Faults& faults) {
  for (const auto& [name, columns] : aboveZero) {
    const PlainTable& table = tables[name];
    for (std::string_view column : columns) {
      // The position of a column is the same in all rows, so it is looked up once, before the loop
      // over them.
      const size_t index = table.Column(column);
      for (const auto& row : table.rows) {
        const std::string& value = row[index];
        // The values are texts, so this looks at characters and not at numbers: "0" and "-3" are
        // reported, while "0.5" and "12" pass.
        if (value == "0" || value.starts_with('-'))
          faults.Add("{}: {} is {}, not above 0", NameOfRow(table, row), column, value);
      }
    }
  }
}

// For each reference, collects the values of the target column and then looks up every value of
// the referring column among them. It doesn't depend on CheckKeys: a target that occurs twice is
// still found.
void CheckReferences(const PlainTables& tables, Faults& faults) {
  for (const Reference& reference : references) {
    const PlainTable& table = tables[reference.table];
    const auto targets = tables[reference.target].Values(reference.targetColumn);
    // The second part is the index of a row with this value. It serves only to name the row in the
    // message.
    for (const auto& [value, row] : table.Values(reference.column)) {
      // Empty means that there is no reference. The last dungeon relies on this, as CheckDungeons
      // wants its BossChestName to be empty.
      if (value.empty()) continue;
      // With "a, b", both a and b must exist. The part after the comma begins with a space, so it
      // is trimmed before it is looked up.
      for (std::string_view part : engine::Split(value, ','))  // a value may be a list
        faults.Require(targets.contains(std::string(engine::Trimmed(part))), "{}: {} \"{}\" is not in {}",
                       NameOfRow(table, table.rows[row]), reference.column, part, reference.target);
    }
  }
}

}  // namespace tables
