#pragma once
#include "game/config/LocationRecords.h"

namespace config {

struct StuffTables;

// Read the location and reward tables into StuffTables, one row at a time.
void ReadDungeon(StuffTables& stuff, const DungeonsMap& row);
void ReadTowerFloor(StuffTables& stuff, const TowerDungeonsMap& row);
void ReadTowerRewards(StuffTables& stuff, const TowerRewardsMap& row);
void ReadMazeBoss(StuffTables& stuff, const MazeBossInfoMap& row);
void ReadPortalRewards(StuffTables& stuff, const InvasionPortalsRewardsMap& row);

}  // namespace config
