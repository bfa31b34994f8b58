#include "tools/tables/Check.h"

#include "game/config/StuffTables.h"

namespace tables {

std::vector<std::string> Check(const config::StuffStorageData& tables, const Curves& curves,
                               const engine::Terms& terms) {
  Faults faults;
  const PlainTables plain(tables);
  for (const PlainTable& table : plain)
    faults.Require(!table.isAbsent, "{} is absent; leave it empty instead", table.name);
  if (!faults.Texts().empty()) return faults.Texts();

  CheckKeys(plain, faults);
  CheckValues(plain, faults);
  CheckReferences(plain, faults);
  CheckTexts(plain, terms, faults);
  CheckLevels(tables, faults);
  CheckMonsters(tables, faults);
  CheckSkills(tables, curves, faults);
  CheckParameters(tables, faults);
  CheckItems(tables, faults);
  CheckPlaces(tables, faults);
  CheckMenus(tables, faults);

  try {
    config::MakeTables(tables);
  } catch (const std::exception& error) {
    faults.Add("The game rejects the tables: {}", error.what());
  }
  if (faults.Texts().empty()) CheckTargets(tables, curves, faults);  // this needs valid tables
  return faults.Texts();
}

}  // namespace tables
