#include <fmt/format.h>

#include <cmath>

#include "tools/tables/Curves.h"
#include "tools/tables/Rows.h"

namespace tables {

namespace {

// Dungeons keep up with the hero's level, because weaker monsters give little experience. There is one per level
// at first, and there are almost 50 in the end: the first of these are hard, the last ones show how much stronger the
// hero has become.
//
// Heroes of the highest level still get better gems. So their monsters go on to higher levels, which share the
// remaining dungeons equally.
int DungeonLevel(int number, const Lists& lists) {
  if (number == 1) return 1;
  int level = 1;
  float dungeons = lists.curves.DungeonsPerLevel(level);  // won at the end of this level
  while (level < heroLevels && static_cast<int>(dungeons) < number) {
    ++level;
    dungeons += lists.curves.DungeonsPerLevel(level);
  }
  const int won = static_cast<int>(dungeons);
  if (number <= won) return level;
  return heroLevels + 1 + (number - won - 1) * (monsterLevels - heroLevels) / (lists.numbers.Dungeons - won);
}

// Each of these chests contains one gem of a random type. If one chest contained several equal gems, some heroes
// wouldn't find the types they need for many levels.
constexpr const char* kingGems = "king_gems,king_gems,king_gems,king_gems,king_gems";

// The boss of the last dungeon. All others live in one of the places.
constexpr const char* lastBoss = "boss_marrow_crowned";

struct Setting {
  const Place& place;
  const Listed<Place>& home;  // of the monsters and the boss
};

// After the dungeons in FirstDungeons.txt, heroes come through all places again and again, but never to the same
// monsters and boss twice in a row: each time, all of them have moved on by three places.
Setting SettingOf(int number, const Lists& lists) {
  constexpr size_t moved = 3;
  const auto index = static_cast<size_t>(number) - 1;
  if (index < lists.firstDungeons.size()) {
    const FirstDungeon& dungeon = lists.firstDungeons[index];
    return {lists.PlaceNamed(dungeon.Place), lists.PlaceNamed(dungeon.Monsters)};
  }
  const List<Place>& places = lists.places;
  const size_t round = index / places.size();
  return {places[index % places.size()], places[(index + round * moved) % places.size()]};
}

std::string DungeonId(int number) {
  return fmt::format("dungeon_{:03}", number);
}

std::vector<config::DungeonsRow> Dungeons(const Lists& lists) {
  const Numbers& numbers = lists.numbers;
  std::vector<config::DungeonsRow> rows;
  for (int number = 1; number <= numbers.Dungeons; ++number) {
    const auto [place, home] = SettingOf(number, lists);
    const bool isLast = number == numbers.Dungeons;
    const bool isKing = &home == &lists.places.back();
    const int level = DungeonLevel(number, lists);
    rows.push_back({
        .Id = DungeonId(number),
        .Level = level,
        .LevelClass = place.Theme,
        .ScrollsAmount = number == 1 ? numbers.FirstScrolls : numbers.Scrolls,
        .Monsters0 = home.Monsters0,
        .Monsters1 = home.Monsters1,
        .Monsters2 = home.Monsters2,
        .BossID = isLast ? lastBoss : home.Boss,
        .BossSouls = numbers.BossSouls,
        .ChestChance = numbers.ChestChance,
        .PitChance = numbers.PitChance,
        .AltarChance = numbers.AltarChance,
        .StellaChance = numbers.StellaChance,
        .LocaleID = "location_" + place.Id,
        .UIID = place.Id,
        // The last dungeon can be won again and again, so it has no chest.
        .BossChestName = isKing && level >= numbers.GemLevel && !isLast ? kingGems : "",
    });
  }
  return rows;
}

std::vector<config::InvasionPortalsBossesRow> PortalBosses(const Lists& lists) {
  std::vector<config::InvasionPortalsBossesRow> rows;
  for (const Place& place : lists.places) rows.push_back({.Id = place.Boss});
  return rows;
}

std::vector<config::MazeBossInfoRow> MazeBosses(const Lists& lists) {
  constexpr int bossesPerChest = 6;
  constexpr float minutesPerSouls = 8;
  const Numbers& numbers = lists.numbers;
  std::vector<config::MazeBossInfoRow> rows;
  for (int i = 0; i < numbers.MazeBosses; ++i) {
    const int level = numbers.MazeLevel + i;
    const int chest = i / bossesPerChest + 1;
    rows.push_back({
        .ID = lists.places[static_cast<size_t>(i) % lists.places.size()].Boss,
        .Level = level,
        .LevelClass = config::Theme::Mineshaft,
        .RecommendedPower = Price(numbers.MazePower * Grown(numbers.MazePowerGrowth, level)),
        .Gold = Price(numbers.MazeMinutes * lists.curves.GoldPerMinute(std::min(heroLevels, level))),
        .BossSouls = numbers.MazeSouls * std::max(1, Rounded(lists.curves.MinutesPerLevel(level) / minutesPerSouls)),
        .ChestName = fmt::format("maze_gem_{0},maze_mats_{0}", chest),
    });
  }
  return rows;
}

std::vector<config::TowerDungeonsRow> TowerFloors(const Lists& lists) {
  constexpr size_t floorsPerTeam = 10;
  std::vector<config::TowerDungeonsRow> rows;
  for (int i = 0; i < lists.numbers.TowerFloors; ++i) {
    const auto number = static_cast<size_t>(i);
    const TowerTeam& team = lists.towerTeams[number / floorsPerTeam % lists.towerTeams.size()];
    const TowerPack& pack = lists.towerPacks[number % lists.towerPacks.size()];
    rows.push_back({
        .Id = fmt::format("tower_{:02}", i + 1),
        .Level = lists.numbers.TowerLevel + i / 2,
        .LevelClass = team.Theme,
        .MonstersMelee = team.MonstersMelee,
        .MonstersRange = team.MonstersRange,
        .MonstersHeavy = team.MonstersHeavy,
        .MonstersZerg = team.MonstersZerg,
        .MeleeAmount = pack.MeleeAmount,
        .RangeAmount = pack.RangeAmount,
        .HeavyAmount = pack.HeavyAmount,
        .ZergAmount = pack.ZergAmount,
        .HpMultiplier = pack.HpMultiplier,
        .DpsMultiplier = pack.DpsMultiplier,
        .LocaleID = "location_tower",
        .UIID = "tower",
    });
  }
  rows.front().HpMultiplier = lists.numbers.TowerFirstLife;
  rows.front().DpsMultiplier = lists.numbers.TowerFirstDamage;
  return rows;
}

std::vector<config::TowerRewardsRow> TowerRewards(const std::vector<config::TowerDungeonsRow>& floors,
                                                  const Lists& lists) {
  constexpr size_t floorsPerGear = 10;      // every tenth floor gives gear, all others materials
  constexpr size_t floorsPerMaterials = 8;  // that give the same chest of materials
  std::vector<config::TowerRewardsRow> rows;
  for (const config::TowerDungeonsRow& floor : floors) {
    const size_t number = rows.size() + 1;
    const bool givesGear = number % floorsPerGear == 0;
    rows.push_back({
        .Id = floor.Id,
        .Gold = Price(lists.numbers.TowerMinutes * lists.curves.GoldPerMinute(floor.Level)),
        .ChestName = givesGear ? fmt::format("tower_gear_{}", number / floorsPerGear)
                               : fmt::format("tower_mats_{}", (number - 1) / floorsPerMaterials + 1),
    });
  }
  return rows;
}

}  // namespace

void AddPlaceOrigins(const Lists& lists, Origins& origins) {
  for (int number = 1; number <= lists.numbers.Dungeons; ++number) {
    origins[DungeonId(number)] = fmt::format("Places.txt:{}", SettingOf(number, lists).home.line);
  }
}

void MakePlaces(const Lists& lists, config::TablesDocument& tables) {
  tables.Dungeons = Dungeons(lists);
  tables.InvasionPortalsBosses = PortalBosses(lists);
  tables.MazeBosses = MazeBosses(lists);
  tables.TowerDungeons = TowerFloors(lists);
  tables.TowerRewards = TowerRewards(*tables.TowerDungeons, lists);
}

}  // namespace tables
