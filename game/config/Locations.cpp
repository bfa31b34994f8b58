#include "game/config/Locations.h"

#include "engine/data/Localisation.h"

namespace config {

std::string Location::EnemyName() const {
  return engine::Translate("monster_" + Boss);
}

TowerLocation::TowerLocation() {
  constexpr float towerFloorTime = 30;
  Mode = config::Mode::Tower;
  Layout = config::Layout::TowerRoom;
  MustKillAll = RewardsAfterFight = true;
  LocaleID = "uilabel_dungeoninfoview_towerlocationname";
  FightTime = towerFloorTime;
}

std::string TowerLocation::EnemyName() const {
  return engine::Translate("uilabel_menuview_floorformat", TowerFloor);
}

std::vector<MonsterType> TowerLocation::MonstersInGroups(int groups) const {
  std::vector<MonsterType> all, grouped;
  for (const auto& [type, amount] : MonsterAmounts) all.insert(all.end(), static_cast<size_t>(amount), type);
  for (size_t group = 0; group < static_cast<size_t>(groups); ++group) {
    for (size_t i = group; i < all.size(); i += static_cast<size_t>(groups)) grouped.push_back(all[i]);
  }
  return grouped;
}

DuelLocation::DuelLocation(config::Mode mode, config::Layout layout, const char* id, const char* localeID) {
  Mode = mode;
  Layout = layout;
  Id = UIID = id;
  LocaleID = localeID;
  IsBossFight = RewardsAfterFight = true;
}

MazeLocation::MazeLocation(const MazeBossInfo& boss, int index)
    : DuelLocation(config::Mode::Maze, config::Layout::BossRoom, "maze_location",
                   "uilabel_dungeoninfoview_mazelocationname") {
  Boss = boss.ID;
  BossKilledEvent = "maze_boss_lost";
  Level = boss.Level;
  Index = index;
}

InvasionPortalsLocation::InvasionPortalsLocation(std::string boss, int level, int index, engine::DateTime day)
    : DuelLocation(config::Mode::Portals, config::Layout::BossRoom, "invasionportals_location",
                   "uilabel_dungeoninfoview_portalslocationname"),
      Day(day) {
  Boss = std::move(boss);
  Level = level;
  Index = index;
}

}  // namespace config
