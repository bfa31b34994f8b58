#include "tools/tables/Check.h"

namespace tables {

namespace {

struct Text {
  std::string_view table, column, term;  // "*" stands for the value
};

const Text texts[] = {
    {"PlayerSkillGroups", "LocaleID", "*"},
    {"PlayerSkillGroups", "LocaleID", "*_description"},
    {"PlayerSkillInfo", "LocaleID", "*"},
    {"CompanionBuffs", "ID", "companion_skill_*_name"},
    {"CompanionBuffs", "ID", "companion_skill_*_description"},
    {"Achievements", "TitleLocaleID", "*"},
    {"Achievements", "TitleLocaleID", "*_description"},
    {"DailyQuests", "TitleLocaleID", "*"},
    {"DailyQuests", "TitleLocaleID", "*_description"},
    {"InvasionPortalsBosses", "Id", "monster_*"},
    {"InvasionPortalsBosses", "Id", "monster_*_description"},
    {"EquipmentTiers", "NameKey", "*"},
    {"KillingSpree", "LocaleKey", "*"},
    {"Dungeons", "LocaleID", "*"},
    {"Dungeons", "BossID", "monster_*"},
    {"TowerDungeons", "LocaleID", "*"},
    {"MazeBosses", "ID", "monster_*"},
    {"MazeBosses", "ID", "monster_*_description"},
    {"PlayerParameters", "Id", "character_*"},
    {"PlayerParameters", "Id", "character_*_description"},
    {"DailyNotifications", "AnyText", "*"},
    {"DailyNotifications", "DwarfText", "*"},
    {"DailyNotifications", "DrowText", "*"},
    {"PromotionsList", "PromotionNameLocalizationKey", "*"},
};

}  // namespace

void CheckTexts(const PlainTables& tables, const engine::Terms& terms, Faults& faults) {
  for (const Text& text : texts) {
    const size_t star = text.term.find('*');
    const PlainTable& table = tables[text.table];
    for (const auto& [value, row] : table.Values(text.column)) {
      const std::string term = std::string(text.term).replace(star, 1, value);
      faults.Require(value.empty() || terms.contains(term), "{}: {} \"{}\": there is no text {}",
                     NameOfRow(table, table.rows[row]), text.column, value, term);
    }
  }

  const auto requireText = [&](const std::string& term) {
    faults.Require(terms.contains(term), "No text for {}", term);
  };
  const PlainTable& products = tables["SpecialShopProducts"];
  for (const auto& row : products.rows) {
    const std::string kind = row[products.Column("ProductClass")] == "Companion" ? "companion" : "equipmentset";
    const std::string term = fmt::format("specialshop_{}_{}", kind, row[products.Column("ID")]);
    requireText(term + "_name");
    requireText(term + "_description");
  }

  // Players can read what a boss does before they choose it.
  auto chosen = tables["MazeBosses"].Values("ID");
  chosen.merge(tables["InvasionPortalsBosses"].Values("Id"));
  const PlainTable& skills = tables["MonsterSkillGroups"];
  for (const auto& row : skills.rows) {
    if (chosen.contains(row[skills.Column("MonsterId")])) requireText("monsterskill_" + row[skills.Column("Id")]);
  }
}

}  // namespace tables
