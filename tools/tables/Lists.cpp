#include "tools/tables/Lists.h"

#include <algorithm>

#include "tools/tables/TableFile.h"

namespace tables {

namespace {

template <class Row>
const Row& Named(const std::vector<Row>& rows, const std::string& name, std::string_view list) {
  const auto found = std::ranges::find(rows, name, &Row::Name);
  if (found == rows.end()) throw std::runtime_error(fmt::format("{} has no row for {}", list, name));
  return *found;
}

}  // namespace

Lists::Lists(const std::filesystem::path& folder)
    : numbers(ReadNumbers(folder / "Numbers.txt")),
      curves(numbers, folder),
      places(ReadTable<Place>(folder / "Places.txt")),
      roles(ReadTable<MonsterRole>(folder / "MonsterRoles.txt")),
      monsters(ReadTable<Monster>(folder / "Monsters.txt")),
      bosses(ReadTable<Boss>(folder / "Bosses.txt")),
      monsterSkills(ReadTable<MonsterSkill>(folder / "MonsterSkills.txt")),
      effects(ReadTable<Effect>(folder / "Effects.txt")),
      skills(ReadTable<Skill>(folder / "Skills.txt")),
      slots(ReadTable<GearSlot>(folder / "Slots.txt")),
      heroes(ReadTable<config::AttributesBaseMap>(folder / "Heroes.txt")),
      parameterMax(ReadTable<config::ParameterMaxMap>(folder / "ParameterMax.txt")),
      towerTeams(ReadTable<config::TowerDungeonsMap>(folder / "TowerTeams.txt")),
      towerPacks(ReadTable<config::TowerDungeonsMap>(folder / "TowerPacks.txt")) {}

const MonsterRole& Lists::Role(config::MonsterType type) const {
  const auto found = std::ranges::find(roles, type, &MonsterRole::Type);
  if (found == roles.end())
    throw std::runtime_error(fmt::format("MonsterRoles.txt has no row for {}", engine::NameOf(type)));
  return *found;
}

const MonsterSkill& Lists::SkillNamed(const std::string& name) const {
  return Named(monsterSkills, name, "MonsterSkills.txt");
}

const Effect& Lists::EffectNamed(const std::string& name) const {
  return Named(effects, name, "Effects.txt");
}

}  // namespace tables
