#pragma once
#include <string>
#include <vector>

#include "game/config/PlayerClass.h"

namespace config {
struct Tables;
}

namespace model {

class Hero;
class Equipment;
struct Wearer;

// Brings a new hero to the progress that is typical of this level. Used by tests and to start directly in a dungeon.
// Above the highest level of heroes, it is the level of their monsters. Then only their gems get better.
void MakeTypicalHero(Hero& hero, int level, const config::Tables& tables);

// Rare and unique gear of this level, sharpened as far as possible, with the gems a hero can afford by then. Up to
// level 8, some slots still hold the starting gear.
void EquipTypicalGear(Equipment& equipment, Wearer wearer, int level, const config::Tables& tables);

// The skills that unlock first, as many as there are skill buttons.
std::vector<std::string> TypicalSkills(config::PlayerClass hero, const config::Tables& tables);

// The highest level of a skill that a hero of this level can have.
int HighestSkillLevel(const std::string& skill, int heroLevel, const config::Tables& tables);

// Forgets all skills and fills the buttons with these, each at the highest level for a hero of this level. They may be
// skills that such a hero couldn't learn yet.
void ReplaceSkills(Hero& hero, const std::vector<std::string>& ids, int level, const config::Tables& tables);

}  // namespace model
