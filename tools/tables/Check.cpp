#include "tools/tables/Check.h"

namespace tables {

Faults Check(const config::StuffStorageData& tables, const engine::Terms& terms) {
  Faults faults;
  const PlainTables plain(tables);
  for (const PlainTable& table : plain) faults.Unless(!table.isAbsent, "{} is absent; it may be empty", table.name);
  if (!faults.Texts().empty()) return faults;

  CheckKeys(plain, faults);
  CheckReferences(plain, faults);
  CheckTexts(plain, terms, faults);
  CheckLevels(tables, faults);
  CheckMonsters(tables, faults);
  CheckSkills(tables, faults);
  CheckParameters(tables, faults);
  CheckItems(tables, faults);
  CheckPlaces(tables, faults);
  CheckMenus(tables, faults);
  return faults;
}

}  // namespace tables
