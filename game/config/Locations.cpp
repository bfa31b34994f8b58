#include "game/config/Locations.h"

namespace config {

TowerLocation::TowerLocation() {
  constexpr float TOWER_FLOOR_TIME = 30;
  LocaleID = "uilabel_dungeoninfoview_towerlocationname";
  FightTime = TOWER_FLOOR_TIME;
}

BossLocation::BossLocation(const char* id, const char* localeID) {
  Id = UIID = id;
  LocaleID = localeID;
  IsBossFight = true;
}

ArenaLocation::ArenaLocation() : BossLocation("pvp_location", "LOCALIZATION KEY FOR PVP ROOM") {}

MazeLocation::MazeLocation(const MazeBossInfo& boss, int index)
    : BossLocation("maze_location", "uilabel_dungeoninfoview_mazelocationname") {
  Boss = boss.ID;
  Level = boss.Level;
  Index = index;
}

InvasionPortalsLocation::InvasionPortalsLocation(std::string boss, int level, int index, engine::DateTime day)
    : BossLocation("invasionportals_location", "uilabel_dungeoninfoview_portalslocationname"), Day(day) {
  Boss = std::move(boss);
  Level = level;
  Index = index;
}

}  // namespace config
