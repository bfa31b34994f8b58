#include "game/config/Locations.h"

namespace config {

TowerLocation::TowerLocation() {
  constexpr float towerFloorTime = 30;
  Mode = config::Mode::Tower;
  LocaleID = "uilabel_dungeoninfoview_towerlocationname";
  FightTime = towerFloorTime;
}

BossLocation::BossLocation(config::Mode mode, const char* id, const char* localeID) {
  Mode = mode;
  Id = UIID = id;
  LocaleID = localeID;
  IsBossFight = true;
}

ArenaLocation::ArenaLocation(std::shared_ptr<const online::ArenaBotDto> opponent, int level)
    : BossLocation(config::Mode::Arena, "pvp_location", "LOCALIZATION KEY FOR PVP ROOM"),
      Opponent(std::move(opponent)) {
  constexpr float arenaFightTime = 30;
  Level = level;
  LevelClass = config::LevelClass::IceCave;
  FightTime = arenaFightTime;
}

MazeLocation::MazeLocation(const MazeBossInfo& boss, int index)
    : BossLocation(config::Mode::Maze, "maze_location", "uilabel_dungeoninfoview_mazelocationname") {
  Boss = boss.ID;
  Level = boss.Level;
  Index = index;
}

InvasionPortalsLocation::InvasionPortalsLocation(std::string boss, int level, int index, engine::DateTime day)
    : BossLocation(config::Mode::Portals, "invasionportals_location", "uilabel_dungeoninfoview_portalslocationname"),
      Day(day) {
  Boss = std::move(boss);
  Level = level;
  Index = index;
}

}  // namespace config
