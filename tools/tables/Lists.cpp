/*
 * Reads all lists from one folder and finds their entries by key. The constructor collects the
 * faults of all files before it throws, and builds the curves last, from what was read. The
 * choices name the values offered for a column of a certain file. The finders search from the
 * start and return a reference to the first match, without a check for its absence.
 */
#include "tools/tables/Lists.h"

#include <algorithm>

namespace tables {

namespace {

constexpr std::string_view heroNames = "Dwarf Drow", elementNames = "Fire Air Water Earth";
constexpr std::string_view monsterTypes = "Melee Range Heavy Zerg", monsterAreas = "Dot Circular Sector";

// Names that the game knows, but can't use in a column, aren't offered for it.
constexpr Choices choices[] = {
    {"Skills.txt", "Hero", heroNames},
    {"Skills.txt", "Element", elementNames},
    {"Skills.txt", "Area", "Dot Circular Sector Trapezium"},
    {"Heroes.txt", "Class", heroNames},
    {"MonsterRoles.txt", "Area", monsterAreas},
    {"MonsterSkills.txt", "Area", monsterAreas},
    {"Monsters.txt", "Type", monsterTypes},
    {"Monsters.txt", "Element", "Physical Fire Air Water Earth"},
    {"Monsters.txt", "Resists", elementNames},
    {"Monsters.txt", "Fears", elementNames},
    {"Bosses.txt", "Element", "Physical Fire Air Water Earth"},
    {"Bosses.txt", "Resists", elementNames},
    {"Bosses.txt", "Fears", elementNames},
};

}  // namespace

Lists::Lists(const std::filesystem::path& folder) {
  Faults faults;
  // The row type is deduced from the list, so each file is read with the columns of its own
  // struct. The shared `faults` lets one run report mistakes from several files.
  const auto read = [&]<class Row>(std::string_view file, List<Row>& list) {
    list = ReadList<Row>(folder / file, choices, faults);
  };
  numbers = ReadNumbers(folder / "Numbers.txt", faults);
  read("Places.txt", places);
  read("FirstDungeons.txt", firstDungeons);
  read("MonsterRoles.txt", roles);
  read("Monsters.txt", monsters);
  read("Bosses.txt", bosses);
  read("MonsterSkills.txt", monsterSkills);
  read("Effects.txt", effects);
  read("Skills.txt", skills);
  read("Slots.txt", slots);
  read("Heroes.txt", heroes);
  read("ParameterMax.txt", parameterMax);
  read("TowerTeams.txt", towerTeams);
  read("TowerPacks.txt", towerPacks);
  read("FirstLevels.txt", firstLevels);
  read("Curves.txt", curveChanges);
  // Has to come before the curves, which would otherwise be computed from values that couldn't be
  // read.
  faults.Throw();
  curves = Curves(numbers, {firstLevels.begin(), firstLevels.end()}, {curveChanges.begin(), curveChanges.end()});
}

const Listed<Place>& Lists::PlaceNamed(const std::string& id) const {
  return *std::ranges::find(places, id, &Place::Id);
}

// The type serves as the key here, so a second line with the same type would never be found.
const Listed<MonsterRole>& Lists::Role(config::MonsterType type) const {
  return *std::ranges::find(roles, type, &MonsterRole::Type);
}

const Listed<MonsterSkill>& Lists::SkillNamed(const std::string& name) const {
  return *std::ranges::find(monsterSkills, name, &MonsterSkill::Name);
}

const Effect& Lists::EffectNamed(const std::string& name) const {
  return *std::ranges::find(effects, name, &Effect::Name);
}

}  // namespace tables
