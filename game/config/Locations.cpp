#include "game/config/Locations.h"

#include "engine/data/Localisation.h"

namespace config {

std::string DungeonLocation::Foe() const {
  return engine::Translate("monster_" + Boss);
}

TowerLocation::TowerLocation() {
  constexpr float towerFloorTime = 30;
  Mode = config::Mode::Tower;
  Ground = config::Ground::TowerRoom;
  AllMustFall = PaysAtEnd = true;
  LocaleID = "uilabel_dungeoninfoview_towerlocationname";
  FightTime = towerFloorTime;
}

std::string TowerLocation::Foe() const {
  return engine::Translate("uilabel_menuview_floorformat", TowerFloor);
}

DuelLocation::DuelLocation(config::Mode mode, const char* id, const char* localeID) {
  Mode = mode;
  Ground = config::Ground::BossRoom;
  Id = UIID = id;
  LocaleID = localeID;
  IsBossFight = PaysAtEnd = true;
}

ArenaLocation::ArenaLocation(std::shared_ptr<const online::ArenaBotDto> opponent, std::string name, int level)
    : DuelLocation(config::Mode::Arena, "pvp_location", "location_arena"), Name(std::move(name)) {
  constexpr float arenaFightTime = 30;
  Ground = config::Ground::ArenaRoom;
  Opponent = std::move(opponent);
  Level = level;
  LevelClass = config::LevelClass::IceCave;
  FightTime = arenaFightTime;
}

MazeLocation::MazeLocation(const MazeBossInfo& boss, int index)
    : DuelLocation(config::Mode::Maze, "maze_location", "uilabel_dungeoninfoview_mazelocationname") {
  Boss = boss.ID;
  SlainBoss = "maze_boss_lost";
  Level = boss.Level;
  Index = index;
}

InvasionPortalsLocation::InvasionPortalsLocation(std::string boss, int level, int index, engine::DateTime day)
    : DuelLocation(config::Mode::Portals, "invasionportals_location", "uilabel_dungeoninfoview_portalslocationname"),
      Day(day) {
  Boss = std::move(boss);
  Level = level;
  Index = index;
}

}  // namespace config
