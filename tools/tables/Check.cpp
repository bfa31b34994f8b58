/*
 * Runs the checks of the tables by subject, and translates their results for authors of lists. The
 * parts add to one collection of faults and run on after a fault, except where later ones depend
 * on what was checked before. The translation relies on the format of the texts: the row comes
 * before the first colon, the problem after it.
 */
#include "tools/tables/Check.h"

#include <algorithm>

#include "engine/core/Text.h"
#include "game/config/Tables.h"
#include "tools/tables/Rows.h"

namespace tables {

std::vector<std::string> Check(const config::TablesDocument& tables, const Curves& curves, const engine::Terms& terms) {
  Faults faults;
  const PlainTables plain(tables);
  for (const PlainTable& table : plain)
    faults.Require(!table.isAbsent, "{} is absent; leave it empty instead", table.name);
  // Parts below dereference the tables, so an absent one must end the check here.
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

// Authors of lists have never seen the columns of generated tables. From `SfxID "ice" is not in ...`, this removes the
// first word.
static std::string WithoutColumn(const std::string& problem) {
  // Without a space, find returns npos and adding 1 wraps to 0, so the problem comes back
  // unchanged.
  const size_t value = problem.find(' ') + 1;
  return problem[value] == '"' ? problem.substr(value) : problem;
}

std::vector<std::string> InLists(const std::vector<std::string>& faults, const Lists& lists) {
  Origins origins;
  AddPlaceOrigins(lists, origins);
  AddMonsterOrigins(lists, origins);
  AddSkillOrigins(lists, origins);

  std::vector<std::string> texts;
  for (const std::string& fault : faults) {
    std::string text = fault;
    const size_t colon = fault.find(": ");
    for (std::string_view word : engine::Words(std::string_view(fault).substr(0, colon))) {
      // If several words have an origin, the last one wins, because the text is built anew from
      // the fault each time. A fault without a colon or a known word stays as it is.
      const auto origin = origins.find(word);
      if (colon == std::string::npos || origin == origins.end()) continue;
      text = fmt::format("{}: {}", origin->second, WithoutColumn(fault.substr(colon + 2)));
    }
    if (std::ranges::count(texts, text) == 0) texts.push_back(text);
  }
  return texts;
}

}  // namespace tables
