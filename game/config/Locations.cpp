/*
 * Sets up the kinds of fight: each constructor replaces the defaults of Location that don't suit
 * its mode, and EnemyName makes the text for the player. The maze and the portals build on
 * DuelLocation, whose constructor runs first and sets the boss room.
 */
#include "game/config/Locations.h"

#include "engine/data/Localisation.h"

namespace config {

std::string Location::EnemyName() const {
  return engine::Translate("monster_" + boss);
}

TowerLocation::TowerLocation() {
  constexpr float towerFloorTime = 30;
  mode = Mode::Tower;
  layout = Layout::TowerRoom;
  mustKillAll = rewardsAfterFight = true;
  localeID = "uilabel_dungeoninfoview_towerlocationname";
  fightTime = towerFloorTime;
}

std::string TowerLocation::EnemyName() const {
  return engine::Translate("uilabel_menuview_floorformat", towerFloor);
}

std::vector<MonsterType> TowerLocation::MonstersInGroups(int groups) const {
  std::vector<MonsterType> all, grouped;
  // With 3 Melee, 2 Range and 2 groups this list is M M M R R. Group 0 takes places 0, 2 and 4 (M
  // M R), group 1 takes 1 and 3 (M R). Without groups the result is empty.
  for (const auto& [type, amount] : monsterAmounts) all.insert(all.end(), static_cast<size_t>(amount), type);
  for (size_t group = 0; group < static_cast<size_t>(groups); ++group) {
    for (size_t i = group; i < all.size(); i += static_cast<size_t>(groups)) grouped.push_back(all[i]);
  }
  return grouped;
}

DuelLocation::DuelLocation() {
  layout = Layout::BossRoom;
  isBossFight = rewardsAfterFight = true;
}

MazeLocation::MazeLocation(const MazeBossInfo& info, int bossIndex) {
  mode = Mode::Maze;
  id = "maze_location";
  localeID = "uilabel_dungeoninfoview_mazelocationname";
  boss = info.id;
  bossKilledEvent = "maze_boss_lost";
  level = info.level;
  index = bossIndex;
}

InvasionPortalsLocation::InvasionPortalsLocation(std::string bossID, int bossLevel, int bossIndex, engine::DateTime day)
    : day(day) {
  mode = Mode::Portals;
  id = "invasionportals_location";
  localeID = "uilabel_dungeoninfoview_portalslocationname";
  boss = std::move(bossID);
  level = bossLevel;
  index = bossIndex;
}

}  // namespace config
