#pragma once
#include "engine/data/Terms.h"
#include "game/config/StuffStorageData.h"
#include "tools/tables/Faults.h"
#include "tools/tables/PlainTable.h"

namespace tables {

// Looks for all that the game would stumble over, mostly without a word: references that lead nowhere, gaps, values
// that a rule cannot take.
std::vector<std::string> Check(const config::StuffStorageData& tables, const engine::Terms& terms);

// What saves remember by its id or its place must stay as it was in an older document.
std::vector<std::string> CheckKept(const config::StuffStorageData& old, const config::StuffStorageData& tables);

// The parts of Check, by subject. They take for granted that no table is absent.
void CheckKeys(const PlainTables& tables, Faults& faults);
void CheckValues(const PlainTables& tables, Faults& faults);
void CheckReferences(const PlainTables& tables, Faults& faults);
void CheckTexts(const PlainTables& tables, const engine::Terms& terms, Faults& faults);
void CheckLevels(const config::StuffStorageData& tables, Faults& faults);
void CheckMonsters(const config::StuffStorageData& tables, Faults& faults);
void CheckSkills(const config::StuffStorageData& tables, Faults& faults);
void CheckParameters(const config::StuffStorageData& tables, Faults& faults);
void CheckItems(const config::StuffStorageData& tables, Faults& faults);
void CheckPlaces(const config::StuffStorageData& tables, Faults& faults);
void CheckMenus(const config::StuffStorageData& tables, Faults& faults);
void CheckTargets(const config::StuffStorageData& tables, Faults& faults);

// Effects, icons and sounds that tables name stand in other folders of the content.
void CheckFiles(const PlainTables& tables, const std::filesystem::path& content, Faults& faults);

}  // namespace tables
