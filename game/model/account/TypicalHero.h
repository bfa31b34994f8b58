#pragma once
#include <string>
#include <vector>

namespace config {
struct StuffTables;
}

namespace model {

class Character;
class EquipmentInfo;
struct Wearer;

// Brings a new hero to the progress that is typical of this level. Used by tests and to start directly in a dungeon.
void MakeTypicalHero(Character& hero, int level, const config::StuffTables& stuff);

// Rare and unique gear of this level, sharpened as far as possible, with the gems a hero can afford by then. Up to
// level 8, some slots still hold the starting gear.
void EquipTypicalGear(EquipmentInfo& equipment, Wearer wearer, int level, const config::StuffTables& stuff);

// Forgets all skills and fills the buttons with these, each at the highest level for a hero of this level. They may be
// skills that such a hero couldn't learn yet.
void ReplaceSkills(Character& hero, const std::vector<std::string>& ids, int level, const config::StuffTables& stuff);

}  // namespace model
