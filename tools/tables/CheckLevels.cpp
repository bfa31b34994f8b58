/*
 * Compares the finished tables with the level ranges that the game counts on, and collects every
 * mismatch in one Faults object instead of stopping at the first. CheckLevels is the way in and
 * runs four groups of checks: the Leveling curve, gaps and duplicates in tables that are keyed by
 * level, rows and values that later code can't do without, and the levels at which monsters are
 * placed. The groups read the same tables without changing them, so their order affects nothing
 * but the order of the messages.
 */
#include <map>

#include "game/model/modes/InvasionPortals.h"
#include "tools/tables/Check.h"
#include "tools/tables/Curves.h"

namespace tables {

using namespace config;

namespace {

// Checks that each level up to `last` occurs `perLevel` times, and no higher one.
template <class Row>
void CheckLevelCounts(std::string_view name, const Table<Row>& table, int Row::* level, int last, int perLevel,
                      Faults& faults) {
  // Reading counts[i] below adds a missing level with a count of 0. With rows for levels 1, 2 and
  // 4, a `last` of 4 and a `perLevel` of 1, level 3 is therefore reported with 0 rows.
  std::map<int, int> counts;
  for (const Row& row : *table) ++counts[row.*level];
  for (int i = 1; i <= last; ++i)
    faults.Require(counts[i] == perLevel, "{}: {} rows for level {}, not {}", name, counts[i], i, perLevel);
  // The map is sorted, so its last key is the highest level found. It is still empty if the table
  // has no rows and `last` is 0, and then rbegin() must not be dereferenced.
  faults.Require(counts.empty() || counts.rbegin()->first <= last, "{}: goes beyond level {}", name, last);
}

// Supplies `last` for tables whose length isn't fixed, so that CheckLevelCounts looks for holes
// and duplicates up to the table's own highest level. Without rows the result is 0 and no level is
// demanded; CheckRows reports such a table.
template <class Row>
int LastLevel(const Table<Row>& table, int Row::* level) {
  int last = 0;
  for (const Row& row : *table) last = std::max(last, row.*level);
  return last;
}

// Row i must hold level i + 1. The loop follows the rows that exist, so a wrong number of them is
// reported without reading past the end.
void CheckLeveling(const std::vector<LevelingRow>& rows, Faults& faults) {
  // The screens assume that 50 is the last level.
  faults.Require(rows.size() == heroLevels, "Leveling: {} levels, not {}", rows.size(), heroLevels);
  for (size_t i = 0; i < rows.size(); ++i) {
    faults.Require(rows[i].Level == static_cast<int>(i) + 1, "Leveling: level {} is in row {}", rows[i].Level, i + 1);
    // Equal neighbours fail too: Totals of 0, 100 and 250 pass, but 0, 100 and 100 are reported at
    // the third row.
    const bool rises = i == 0 ? rows[i].Total == 0 : rows[i].Total > rows[i - 1].Total;
    faults.Require(rises, "Leveling {}: Total must start at 0 and rise", rows[i].Level);
    // 0x1p31f is 2147483648, the first whole number that a signed 32-bit integer can't hold.
    faults.Require(rows[i].Total < 0x1p31f, "Leveling {}: Total is too large", rows[i].Level);
  }
}

void CheckGaps(const TablesDocument& tables, Faults& faults) {
  // Tables with several rows per level need one for each slot, monster type or hero class. The 8
  // and the 6 match the names that CheckLists requires in Slots.txt and MonsterRoles.txt, so they
  // must change together.
  constexpr int slots = 8, monsterTypes = 6, heroes = std::size(heroClasses);
  CheckLevelCounts("DestructiblesLoot", tables.DestructiblesLoot, &DestructiblesLootRow::Level, heroLevels, 1, faults);
  CheckLevelCounts("AttributesBase", tables.AttributesBase, &AttributesBaseRow::Level, heroLevels, heroes, faults);
  CheckLevelCounts("EquipmentPrices", tables.EquipmentPrices, &EquipmentPricesRow::ItemLevel, heroLevels, slots,
                   faults);
  CheckLevelCounts("EquipmentMods", tables.EquipmentMods, &EquipmentModsRow::Level, heroLevels, slots, faults);
  CheckLevelCounts("ShopRefreshPrices", tables.ShopRefreshPrices, &ShopRefreshPriceRow::PlayerLevel, heroLevels, 1,
                   faults);
  CheckLevelCounts("ShopCurrenciesMultiplier", tables.ShopCurrenciesMultiplier, &ShopCurrenciesMultiplierRow::Level,
                   heroLevels, 1, faults);
  CheckLevelCounts("ParameterMax", tables.ParameterMax, &ParameterMaxRow::Level, monsterLevels, 1, faults);
  CheckLevelCounts("EliteMonstersMultipliers", tables.EliteMonstersMultipliers, &EliteMonstersMultipliersRow::Level,
                   monsterLevels, 1, faults);
  CheckLevelCounts("MonsterBaseParameters", tables.MonsterBaseParameters, &MonsterBaseParametersRow::Level,
                   monsterLevels, monsterTypes, faults);
  // These three tables may grow, so their own highest level is the limit.
  CheckLevelCounts("Sharpening", tables.Sharpening, &SharpeningRow::Level,
                   LastLevel(tables.Sharpening, &SharpeningRow::Level), 1, faults);
  CheckLevelCounts("Gems", tables.Gems, &GemsRow::Level, LastLevel(tables.Gems, &GemsRow::Level), 1, faults);
  CheckLevelCounts("DoubleGems", tables.DoubleGems, &DoubleGemsRow::Level,
                   LastLevel(tables.DoubleGems, &DoubleGemsRow::Level), 1, faults);
  CheckLevelCounts("SocketingPrice", tables.SocketingPrice, &SocketingPriceRow::SocketNumber, 4, 1, faults);
}

// Covers what counting by level can't see: tables without any rows, and values that would break a
// calculation.
void CheckRows(const TablesDocument& tables, Faults& faults) {
  const auto atLeastOne = [&](std::string_view name, size_t rows) {
    faults.Require(rows > 0, "{} needs at least one row", name);
  };
  atLeastOne("FortuneWheelParameters", tables.FortuneWheelParameters->size());
  atLeastOne("OfflineModeParameters", tables.OfflineModeParameters->size());
  atLeastOne("Gems", tables.Gems->size());
  atLeastOne("DoubleGems", tables.DoubleGems->size());
  atLeastOne("MobPackGenegation", tables.MobPackGenegation->size());
  atLeastOne("Sharpening", tables.Sharpening->size());
  atLeastOne("ShopItem", tables.ShopItem->size());
  atLeastOne("ShopCurrency", tables.ShopCurrency->size());

  // An AmountMin of 3 needs an AmountMax of at least 4, which leaves 3 as the single possible
  // amount.
  for (const DestructiblesLootRow& loot : *tables.DestructiblesLoot)
    faults.Require(loot.AmountMax > loot.AmountMin,
                   "DestructiblesLoot {}: AmountMax is exclusive, so it must be above AmountMin", loot.Level);
  for (const ParameterMaxRow& row : *tables.ParameterMax) {
    ParameterMaxRow::Members(row, [&](std::string_view name, float value) {
      faults.Require(value > 0, "ParameterMax {}: {} is a divisor, so it must be above 0", row.Level, name);
    });
  }
}

void CheckMonsterLevels(const TablesDocument& tables, Faults& faults) {
  const auto check = [&](std::string_view place, int level) {
    faults.Require(level >= 1 && level <= monsterLevels, "{}: there are no monsters of level {}", place, level);
  };
  for (const DungeonsRow& dungeon : *tables.Dungeons) check(dungeon.Id, dungeon.Level);
  for (const TowerDungeonsRow& floor : *tables.TowerDungeons) check(floor.Id, floor.Level);
  for (const MazeBossInfoRow& boss : *tables.MazeBosses) check("The maze", boss.Level);
  // The step is tested at both ends, from FirstLevel() and from heroLevels. If both sums lie
  // within 1 to monsterLevels, so do the sums for all hero levels between them.
  for (const InvasionPortalsBossLevelsRow& step : *tables.InvasionPortalsBossLevels) {
    check("The portals", model::InvasionPortals::FirstLevel() + step.LevelDelta);
    check("The portals", heroLevels + step.LevelDelta);
  }
}

}  // namespace

void CheckLevels(const TablesDocument& tables, Faults& faults) {
  CheckLeveling(*tables.Leveling, faults);
  CheckGaps(tables, faults);
  CheckRows(tables, faults);
  CheckMonsterLevels(tables, faults);
}

}  // namespace tables
