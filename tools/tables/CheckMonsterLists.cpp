/*
 * Checks the lists of monsters, bosses, tower teams, tower packs and numbers, and reports each
 * fault with the name of its text file and, except for Numbers.txt, the line of the entry. The
 * public function passes the same lists and the same collector of faults to a row of small checks.
 * They don't change the lists, and none uses a result of another.
 */
#include <algorithm>

#include "game/config/DungeonThemes.h"
#include "tools/tables/Check.h"

namespace tables {

using config::MonsterType;

namespace {

template <class Creature>
void CheckWeakness(std::string_view file, const List<Creature>& list, Faults& faults) {
  // A creature without Resists passes, whatever its Fears is.
  for (const Listed<Creature>& creature : list)
    faults.Require(!creature.Resists || creature.Resists != creature.Fears,
                   "{}:{}: Resists and Fears must be different elements", file, creature.line);
}

void CheckBossSkills(const List<Boss>& bosses, Faults& faults) {
  for (const Listed<Boss>& boss : bosses)
    faults.Require(boss.Skill != "mark", "Bosses.txt:{}: all bosses have mark already, so Skill must be another one",
                   boss.line);
}

// Only themes with walls have a room for the tower.
bool HasTowerRoom(config::Theme theme) {
  return std::ranges::count(config::dungeonThemes, theme) > 0 && !config::HasRivers(theme);
}

void CheckTeams(const Lists& lists, Faults& faults) {
  for (const Listed<TowerTeam>& team : lists.towerTeams) {
    faults.Require(HasTowerRoom(team.Theme), "TowerTeams.txt:{}: {} has no room of type Tower", team.line,
                   engine::NameOf(team.Theme));
    const auto check = [&](std::string_view name, MonsterType type) {
      // Class and type must match in the same monster. A class that exists but has no monster of
      // the type asked for is a fault too, so a team may name a different class for each type.
      const bool exists = std::ranges::any_of(lists.monsters, [&](const Monster& monster) {
        return engine::NameOf(monster.Class) == name && monster.Type == type;
      });
      faults.Require(exists, "TowerTeams.txt:{}: {} has no {} monster", team.line, name, engine::NameOf(type));
    };
    check(team.MonstersMelee, MonsterType::Melee);
    check(team.MonstersRange, MonsterType::Range);
    check(team.MonstersHeavy, MonsterType::Heavy);
    check(team.MonstersZerg, MonsterType::Zerg);
  }
}

void CheckPacks(const List<TowerPack>& packs, Faults& faults) {
  for (const Listed<TowerPack>& pack : packs)
    faults.Require(pack.MeleeAmount + pack.RangeAmount + pack.HeavyAmount + pack.ZergAmount > 0,
                   "TowerPacks.txt:{}: there are no monsters", pack.line);
}

void CheckTopLevels(const Lists& lists, Faults& faults) {
  const Numbers& numbers = lists.numbers;
  const auto check = [&](std::string_view name, int level) {
    faults.Require(level <= monsterLevels, "Numbers.txt: {} leads to monsters of level {}, but {} is the highest", name,
                   level, monsterLevels);
  };
  // The first boss has MazeLevel itself, hence the - 1: a MazeLevel of 5 and 10 bosses end at
  // level 14.
  check("MazeLevel", numbers.MazeLevel + numbers.MazeBosses - 1);
  // The integer division adds a level on every second floor: a TowerLevel of 3 and 10 floors end
  // at 3 + 9 / 2 = 7.
  check("TowerLevel", numbers.TowerLevel + (numbers.TowerFloors - 1) / 2);
}

}  // namespace

void CheckMonsterLists(const Lists& lists, Faults& faults) {
  CheckWeakness("Monsters.txt", lists.monsters, faults);
  CheckWeakness("Bosses.txt", lists.bosses, faults);
  CheckBossSkills(lists.bosses, faults);
  CheckTeams(lists, faults);
  CheckPacks(lists.towerPacks, faults);
  CheckTopLevels(lists, faults);
}

}  // namespace tables
