#include "game/config/Locations.h"

namespace config {

TowerLocation::TowerLocation() {
  LocaleID = "uilabel_dungeoninfoview_towerlocationname";
}

BossLocation::BossLocation(const char* id, const char* localeID) {
  Id = UIID = id;
  LocaleID = localeID;
  IsBossFight = true;
}

ArenaLocation::ArenaLocation() : BossLocation("pvp_location", "LOCALIZATION KEY FOR PVP ROOM") {}
MazeLocation::MazeLocation() : BossLocation("maze_location", "uilabel_dungeoninfoview_mazelocationname") {}
InvasionPortalsLocation::InvasionPortalsLocation()
    : BossLocation("invasionportals_location", "uilabel_dungeoninfoview_portalslocationname") {}

}  // namespace config
