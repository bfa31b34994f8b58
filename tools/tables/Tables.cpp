/*
 * Builds the document of all tables in stages: the lists are read and checked, some tables are
 * created empty, others are calculated from the lists, and the text files in the folder come last.
 * The last stage refuses a file whose table already has rows, so it has to follow the
 * calculations. Mistakes found by a check or in the text files are gathered and thrown together.
 */
#include "tools/tables/Tables.h"

#include <set>

#include "tools/tables/Check.h"
#include "tools/tables/Lists.h"
#include "tools/tables/Rows.h"
#include "tools/tables/TableFile.h"

namespace tables {

namespace {

template <class T>
struct RecordOf {
  using Type = T;
};
// Unwraps optional rows, because `ReadTable` needs the plain record to list its members; the
// records turn into optionals when they are copied into the table.
template <class T>
struct RecordOf<std::optional<T>> {
  using Type = T;
};

// The game never creates enchantments and doesn't use the other tables here, but none may be absent.
void LeaveEmpty(config::TablesDocument& tables) {
  tables.EnchantmentPrices.emplace();
  tables.Enchantments.emplace();
  tables.EnchentmentAdditive.emplace();
  tables.EnchenrmentAttribute.emplace();
  tables.EnchentmentComposite.emplace();
  tables.EnchentmentNumeric.emplace();
  tables.SoccetChance.emplace();
  tables.DailyTokens.emplace();
  tables.Tower.emplace();
}

template <class Row>
void ReadRows(const std::filesystem::path& file, config::Table<Row>& table, Faults& faults) {
  const auto rows = ReadTable<typename RecordOf<Row>::Type>(file, faults);
  table.emplace(rows.begin(), rows.end());
}

// The document has all promotions in a single record.
void ReadRows(const std::filesystem::path& file, config::Table<std::optional<config::PromotionsList>>& table,
              Faults& faults) {
  table.emplace().push_back(config::PromotionsList{.Promotions = ReadTable<config::Promotion>(file, faults)});
}

// Reads the tables that are written by hand, one per file.
void ReadAuthoredTables(const std::filesystem::path& folder, config::TablesDocument& tables) {
  Faults faults;
  std::set<std::string> files;
  for (const auto& entry : std::filesystem::directory_iterator(folder)) {
    // Subfolders aren't entered, so the files in lists/ aren't taken for tables.
    if (entry.path().extension() == ".txt") files.insert(entry.path().stem());
  }
  config::TablesDocument::Members(tables, [&]<class Row>(std::string_view name, config::Table<Row>& table) {
    // Each name that matches a table leaves the set, so what remains at the end belongs to no
    // table.
    if (files.erase(std::string(name)) == 0) return;
    // Tables from `LeaveEmpty` exist but have no rows, so a file may still fill them.
    if (table && !table->empty())
      throw std::runtime_error(fmt::format("{}.txt: the build creates this table from the lists", name));
    ReadRows(folder / fmt::format("{}.txt", name), table, faults);
  });
  // Rows of a faulty file are already in the document here; throwing keeps it from being returned.
  faults.Throw();
  if (!files.empty()) throw std::runtime_error(fmt::format("{}.txt: there is no such table", *files.begin()));
}

}  // namespace

config::TablesDocument ReadTables(const std::filesystem::path& folder) {
  const Lists lists(folder / "lists");
  Faults faults;
  CheckLists(lists, faults);
  faults.Throw();

  config::TablesDocument tables;
  LeaveEmpty(tables);
  MakePlaces(lists, tables);
  MakeMonsters(lists, tables);
  MakeSkills(lists, tables);
  MakeHeroes(lists, tables);
  MakeGear(lists, tables);
  MakeGold(lists, tables);
  ReadAuthoredTables(folder, tables);
  return tables;
}

}  // namespace tables
