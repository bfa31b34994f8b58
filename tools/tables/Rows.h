#pragma once
#include <map>
#include <string>

#include "game/config/TablesDocument.h"
#include "tools/tables/Lists.h"

// Each function fills the tables of one subject, from the lists and the curves.
namespace tables {

void MakePlaces(const Lists& lists, config::TablesDocument& tables);    // dungeons, maze, tower, portals
void MakeMonsters(const Lists& lists, config::TablesDocument& tables);  // including bosses, attacks and skills
void MakeSkills(const Lists& lists, config::TablesDocument& tables);    // of heroes, and all lasting effects
void MakeHeroes(const Lists& lists, config::TablesDocument& tables);    // what each level requires and gives
void MakeGear(const Lists& lists, config::TablesDocument& tables);      // and everything that improves it
void MakeGold(const Lists& lists, config::TablesDocument& tables);      // gold found, and prices by level

// From which row of a list the rows with an id were made: "dwarf_fire_3" comes from "Skills.txt:8".
using Origins = std::map<std::string, std::string, std::less<>>;
void AddPlaceOrigins(const Lists& lists, Origins& origins);
void AddMonsterOrigins(const Lists& lists, Origins& origins);
void AddSkillOrigins(const Lists& lists, Origins& origins);

}  // namespace tables
