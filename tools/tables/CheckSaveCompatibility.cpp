#include <set>

#include "tools/tables/Check.h"

namespace tables {

namespace {

// The columns by which saves refer to rows, and those that must not change for the same row.
constexpr struct {
  std::string_view table, key;
  std::string_view fixed[2];
} savedTables[] = {
    {"EquipmentTiers", "Id", {"Type", "ItemLvl"}},
    {"PlayerParameters", "Id", {"Class", "Sex"}},
    {"Achievements", "TaskId", {}},
    {"ShopProducts", "ProductID", {"ProductFamily", "ProductType"}},
    {"Gems", "Level", {}},
    {"DoubleGems", "Level", {}},
    {"InvasionPortalsBossLevels", "LevelDelta", {}},
};

}  // namespace

std::vector<std::string> CheckSaveCompatibility(const config::TablesDocument& old,
                                                const config::TablesDocument& tables) {
  Faults faults;
  const PlainTables before(old), now(tables);
  for (const auto& [name, key, fixed] : savedTables) {
    std::set<std::string> rows;
    const auto describe = [&](const PlainTable& table, const std::vector<std::string>& row) {
      std::string description = row[table.Column(key)];
      for (std::string_view column : fixed) {
        if (!column.empty()) description += " " + row[table.Column(column)];
      }
      return description;
    };
    for (const auto& row : now[name].rows) rows.insert(describe(now[name], row));
    for (const auto& row : before[name].rows)
      faults.Require(rows.contains(describe(before[name], row)), "{} {}: saves refer to it, so it must stay", name,
                     describe(before[name], row));
  }

  // Saves only count the dungeons won, so new ones must be added at the end.
  for (size_t i = 0; i < old.Dungeons->size(); ++i) {
    const bool stays = i < tables.Dungeons->size() && (*tables.Dungeons)[i].Id == (*old.Dungeons)[i].Id;
    faults.Require(stays, "{}: saves refer to it by its position, so it must stay there", (*old.Dungeons)[i].Id);
  }
  return faults.Texts();
}

}  // namespace tables
