#include <cmath>

#include <fmt/format.h>

#include "tools/tables/Curves.h"
#include "tools/tables/Rows.h"

namespace tables {

namespace {

constexpr int dungeons = 800;
constexpr int firstGems = 168;  // from here on the hero has sockets for what the kings leave behind

// A level lasts two dungeons at first and 33 in the end: the first of them is a wall, the last ones show how much the
// hero has grown.
int DungeonLevel(int number) {
  return number == 1 ? 1 : static_cast<int>(2.5 + 1.68 * std::sqrt(number));
}

std::vector<config::DungeonsMap> Dungeons(const Lists& lists) {
  const size_t places = lists.places.size();
  std::vector<config::DungeonsMap> rows;
  for (int number = 1; number <= dungeons; ++number) {
    const Place& place = lists.places[static_cast<size_t>(number - 1) % places];
    const bool isLast = number == dungeons;
    const bool isKing = &place == &lists.places.back();
    rows.push_back({
        .Id = fmt::format("dungeon_{:03}", number),
        .Level = DungeonLevel(number),
        .LevelClass = place.LevelClass,
        .ScrollsAmount = number == 1 ? 12 : 14,
        .Monsters0 = place.Monsters0,
        .Monsters1 = place.Monsters1,
        .Monsters2 = place.Monsters2,
        .BossID = isLast ? lists.bosses.back().Id : place.Boss,
        .BossSouls = 6,
        .ChestChance = .12f,
        .PitChance = .06f,
        .AltarChance = .10f,
        .StellaChance = .08f,
        .LocaleID = "location_" + place.Id,
        .UIID = place.Id,
        // The last dungeon can be won again and again, so it gives none.
        .BossChestName = isKing && number >= firstGems && !isLast ? "king_gems" : "",
    });
  }
  return rows;
}

std::vector<config::InvasionPortalsBossesMap> PortalBosses(const Lists& lists) {
  std::vector<config::InvasionPortalsBossesMap> rows;
  for (const Place& place : lists.places) rows.push_back({.Id = place.Boss});
  return rows;
}

std::vector<config::MazeBossInfoMap> MazeBosses(const Lists& lists) {
  std::vector<config::MazeBossInfoMap> rows;
  for (int i = 0; i < 30; ++i) {
    const int level = 22 + i;
    const int chest = i / 6 + 1;
    rows.push_back({
        .ID = lists.places[static_cast<size_t>(i) % lists.places.size()].Boss,
        .Level = level,
        .LevelClass = config::LevelClass::Mineshaft,
        .RecommendedPower = Price(110 * Grown(1.162f, level)),
        .Gold = Price(3 * GoldPerMinute(std::min(heroLevels, level))),
        .BossSouls = 2 * std::max(1, Rounded(Minutes(level) / 8)),
        .ChestName = fmt::format("maze_gem_{0},maze_mats_{0}", chest),
    });
  }
  return rows;
}

// Ten floors belong to a team, and its strength comes in turns of four.
std::vector<config::TowerDungeonsMap> TowerFloors() {
  constexpr struct {
    const char *melee, *range, *heavy, *zerg;
  } teams[] = {{"Goblin", "Goblin", "Trolls", "Spider"},
               {"Undead", "Undead", "Undead", "Rat"},
               {"Lizard", "Lizard", "Sewers", "Leach"},
               {"IceBeasts", "IceBeasts", "IceBeasts", "Rabbit"}};
  constexpr struct {
    int melee, range, heavy, zerg;
  } amounts[] = {{5, 1, 0, 4}, {4, 1, 1, 2}, {3, 2, 0, 6}, {4, 0, 1, 4}};

  std::vector<config::TowerDungeonsMap> rows;
  for (int i = 0; i < 40; ++i) {
    const auto& team = teams[i / 10];
    const auto& amount = amounts[i % 4];
    const float strength = i % 2 == 0 ? .85f : .93f;
    rows.push_back({
        .Id = fmt::format("tower_{:02}", i + 1),
        .Level = 28 + i / 2,
        .LevelClass = config::LevelClass::Catacomb,
        .MonstersMelee = team.melee,
        .MonstersRange = team.range,
        .MonstersHeavy = team.heavy,
        .MonstersZerg = team.zerg,
        .MeleeAmount = amount.melee,
        .RangeAmount = amount.range,
        .HeavyAmount = amount.heavy,
        .ZergAmount = amount.zerg,
        .HpMultiplier = i == 0 ? .7f : strength,
        .DpsMultiplier = i == 0 ? .8f : strength,
        .LocaleID = "location_tower",
        .UIID = "tower",
    });
  }
  return rows;
}

std::vector<config::TowerRewardsMap> TowerRewards(const std::vector<config::TowerDungeonsMap>& floors) {
  std::vector<config::TowerRewardsMap> rows;
  for (const config::TowerDungeonsMap& floor : floors) {
    const size_t i = rows.size();
    const bool givesGear = i % 10 == 9;
    rows.push_back({
        .Id = floor.Id,
        .Gold = Price(1.5f * GoldPerMinute(floor.Level)),
        .ChestName = givesGear ? fmt::format("tower_gear_{}", i / 10 + 1) : fmt::format("tower_mats_{}", i / 8 + 1),
    });
  }
  return rows;
}

}  // namespace

void MakePlaces(const Lists& lists, config::StuffStorageData& tables) {
  tables.Dungeons = Dungeons(lists);
  tables.InvasionPortalsBosses = PortalBosses(lists);
  tables.MazeBosses = MazeBosses(lists);
  tables.TowerDungeons = TowerFloors();
  tables.TowerRewards = TowerRewards(*tables.TowerDungeons);
}

}  // namespace tables
