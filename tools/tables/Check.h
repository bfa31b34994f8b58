#pragma once
#include "engine/data/Terms.h"
#include "game/config/TablesDocument.h"
#include "tools/tables/Faults.h"
#include "tools/tables/Lists.h"
#include "tools/tables/PlainTable.h"

namespace tables {

// Finds mistakes in lists, and names the line and what would be right. The tables can only be generated from them if
// there are none.
void CheckLists(const Lists& lists, Faults& faults);

// Finds everything in the tables that would cause trouble in the game, often without an error message: references to
// missing rows, gaps, and values that a rule can't handle.
std::vector<std::string> Check(const config::TablesDocument& tables, const Curves& curves, const engine::Terms& terms);

// Finds changes that would break saves: whatever they refer to by id or by position must be the same as in an older
// file.
std::vector<std::string> CheckSaveCompatibility(const config::TablesDocument& old,
                                                const config::TablesDocument& tables);

// Check finds some mistakes in generated rows that were made in a list. Replaces the names of these rows by the line in
// the list, and returns each mistake only once instead of for every level.
std::vector<std::string> InLists(const std::vector<std::string>& faults, const Lists& lists);

std::string NameOfRow(const PlainTable& table, const std::vector<std::string>& row);  // such as "Sharpening 3"

// The parts of Check, by subject. No table may be absent.
void CheckKeys(const PlainTables& tables, Faults& faults);
void CheckValues(const PlainTables& tables, Faults& faults);
void CheckReferences(const PlainTables& tables, Faults& faults);
void CheckTexts(const PlainTables& tables, const engine::Terms& terms, Faults& faults);
void CheckLevels(const config::TablesDocument& tables, Faults& faults);
void CheckMonsters(const config::TablesDocument& tables, Faults& faults);
void CheckSkills(const config::TablesDocument& tables, const Curves& curves, Faults& faults);
void CheckParameters(const config::TablesDocument& tables, Faults& faults);
void CheckItems(const config::TablesDocument& tables, Faults& faults);
void CheckPlaces(const config::TablesDocument& tables, Faults& faults);
void CheckMenus(const config::TablesDocument& tables, Faults& faults);
void CheckTargets(const config::TablesDocument& tables, const Curves& curves, Faults& faults);

// The parts of CheckLists that need more than the rules for single columns.
void CheckMonsterLists(const Lists& lists, Faults& faults);
void CheckGrowth(const Lists& lists, Faults& faults);

// Checks that the effects, icons and sounds named in tables exist in the rest of the content.
void CheckFiles(const PlainTables& tables, const std::filesystem::path& content, Faults& faults);

}  // namespace tables
