#include <algorithm>
#include <set>
#include <unordered_set>

#include "engine/core/Text.h"
#include "engine/core/TextLine.h"
#include "tools/tables/Check.h"
#include "tools/tables/Names.h"

namespace tables {

namespace {

struct Columns {
  std::string_view table;
  std::vector<std::string_view> columns;
};

// What tells the rows of a table apart.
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

// What would free, kill, stop or divide at 0.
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
    {"OfflineModeParameters", {"KillsPerMin", "AvgPackSize", "ContinueTime", "SimulationTime", "ExperienceMultiplier"}},
    {"MonsterBaseParameters", {"Life", "DamagePerSecond", "Experience"}},
    {"MonsterParameters",
     {"LifeMultiplier", "DamageMultiplier", "MoveSpeed", "VisionRange", "Radius", "MinScale", "MaxScale"}},
    {"AttributesBase", {"Strength", "Endurance", "Intelligence", "Dexterity"}},
    {"SpecialShopProducts", {"PriceUsd"}},
    {"TokensParameters", {"DailyGain", "SoftCap"}},
    {"ItemRaritiesPriceMultiplier", {"Multiplier"}},
    {"ArenaConfig", {"MaxFightTokens", "FightTokenPrice", "MaxRefreshTokens", "RefreshTokenPrice"}},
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

struct File {
  std::string_view table, column, folder, ending;
};

const File files[] = {
    {"PlayerAttackResources", "Cast", "templates/Prefabs/Common", ".xml"},
    {"PlayerAttackResources", "Hit", "templates/Prefabs/Common", ".xml"},
    {"PlayerAttackResources", "Hold", "templates/Prefabs/Common", ".xml"},
    {"PlayerAttackResources", "Target_Hit", "templates/Prefabs/Common", ".xml"},
    {"PlayerAttackResources", "Target_Hold", "templates/Prefabs/Common", ".xml"},
    {"PlayerAttackResources", "Projectile", "templates/Prefabs/Common", ".xml"},
    {"MonsterParameters", "ResourcesPath", "templates/Prefabs", ".xml"},
    {"PlayerSkillGroups", "UIID", "icons", ".svg"},
    {"DailyNotifications", "AnyIcon", "icons", ".svg"},
    {"DailyNotifications", "DwarfIcon", "icons", ".svg"},
    {"DailyNotifications", "DrowIcon", "icons", ".svg"},
};

// The skills to which content/sounds gives a sound.
std::set<std::string> SkillSounds(const std::filesystem::path& content) {
  std::set<std::string> names;
  engine::ReadLines(content / "sounds/uses.txt", [&](engine::TextLine& line, int) {
    if (line.Take("skill")) names.emplace(line.Word("an id"));
  });
  return names;
}

std::set<std::string> Values(const PlainTable& table, std::string_view name) {
  const size_t column = table.Column(name);
  std::set<std::string> values;
  for (const auto& row : table.rows) values.insert(row[column]);
  return values;
}

// "EquipmentMods 3 Helmet"
std::string NameOfRow(const PlainTable& table, const std::vector<std::string>& row) {
  const auto key = std::ranges::find(keys, table.name, &Columns::table);
  if (key == std::end(keys)) return fmt::format("{} {}", table.name, row.front());
  std::string name = table.name;
  for (std::string_view column : key->columns) name.append(" ").append(row[table.Column(column)]);
  return name;
}

}  // namespace

void CheckKeys(const PlainTables& tables, Faults& faults) {
  for (const Columns& key : keys) {
    const PlainTable& table = tables[key.table];
    std::unordered_set<std::string> known;
    for (const auto& row : table.rows) {
      const std::string name = NameOfRow(table, row);
      faults.Unless(known.insert(name).second, "{} is there twice", name);
    }
  }
}

void CheckValues(const PlainTables& tables, Faults& faults) {
  for (const auto& [name, columns] : aboveZero) {
    const PlainTable& table = tables[name];
    for (std::string_view column : columns) {
      const size_t index = table.Column(column);
      for (const auto& row : table.rows) {
        const std::string& value = row[index];
        if (value == "0" || value.starts_with('-'))
          faults.Add("{}: {} is {}, not above 0", NameOfRow(table, row), column, value);
      }
    }
  }
}

void CheckReferences(const PlainTables& tables, Faults& faults) {
  for (const Reference& reference : references) {
    const std::set<std::string> known = Values(tables[reference.target], reference.targetColumn);
    for (const std::string& value : Values(tables[reference.table], reference.column)) {
      if (value.empty()) continue;
      for (std::string_view part : engine::Split(value, ','))  // several chests may stand in one value
        faults.Unless(known.contains(std::string(engine::Trimmed(part))), "{}: {} \"{}\" is not in {}", reference.table,
                      reference.column, part, reference.target);
    }
  }
}

void CheckFiles(const PlainTables& tables, const std::filesystem::path& content, Faults& faults) {
  for (const File& file : files) {
    for (const std::string& value : Values(tables[file.table], file.column)) {
      const std::string path = fmt::format("{}/{}{}", file.folder, value, file.ending);
      faults.Unless(value.empty() || exists(content / path), "{}: {} \"{}\": there is no {}", file.table, file.column,
                    value, path);
    }
  }
  const std::set<std::string> sounds = SkillSounds(content);
  for (std::string_view table : {"PlayerSkillGroups", "MonsterSkillGroups"}) {
    for (const std::string& value : Values(tables[table], "SfxID"))
      faults.Unless(sounds.contains(value), "{}: SfxID \"{}\" is not in sounds/uses.txt", table, value);
  }
}

void CheckTexts(const PlainTables& tables, const engine::Terms& terms, Faults& faults) {
  for (const Text& text : texts) {
    const size_t star = text.term.find('*');
    for (const std::string& value : Values(tables[text.table], text.column)) {
      const std::string term = std::string(text.term).replace(star, 1, value);
      faults.Unless(value.empty() || terms.contains(term), "{}: {} \"{}\": there is no text {}", text.table,
                    text.column, value, term);
    }
  }

  const auto needs = [&](const std::string& term) { faults.Unless(terms.contains(term), "No text for {}", term); };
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
