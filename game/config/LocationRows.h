#pragma once
#include "game/config/LocationRecords.h"

namespace config {

struct Tables;

// Read the location and reward tables into Tables, one row at a time.
void ReadDungeon(Tables& tables, const DungeonsRow& row);
void ReadTowerFloor(Tables& tables, const TowerDungeonsRow& row);
void ReadTowerRewards(Tables& tables, const TowerRewardsRow& row);
void ReadMazeBoss(Tables& tables, const MazeBossInfoRow& row);
void ReadPortalRewards(Tables& tables, const InvasionPortalsRewardsRow& row);

}  // namespace config
