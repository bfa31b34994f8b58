#pragma once
#include "game/config/StuffStorageData.h"
#include "tools/tables/Lists.h"

// Each fills the tables of its subject, from the lists and the curves.
namespace tables {

void MakePlaces(const Lists& lists, config::StuffStorageData& tables);    // dungeons, maze, tower, portals
void MakeMonsters(const Lists& lists, config::StuffStorageData& tables);  // and bosses, with all they can do
void MakeSkills(const Lists& lists, config::StuffStorageData& tables);    // of the heroes, and every lasting effect
void MakeHeroes(const Lists& lists, config::StuffStorageData& tables);    // what a level is and brings
void MakeGear(const Lists& lists, config::StuffStorageData& tables);      // and what improves it
void MakeGold(const Lists& lists, config::StuffStorageData& tables);      // what is found, and prices by level

}  // namespace tables
