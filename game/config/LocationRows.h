#pragma once
#include "game/config/LocationRecords.h"

namespace config {

struct StuffTables;

// Put what the document says of the places to fight at, and of what they bring, where the game looks for it.
void ReadDungeon(StuffTables& stuff, const DungeonsMap& row);
void ReadTowerDungeon(StuffTables& stuff, const TowerDungeonsMap& row);
void ReadTowerRewards(StuffTables& stuff, const TowerRewardsMap& row);
void ReadMazeBoss(StuffTables& stuff, const MazeBossInfoMap& row);
void ReadPortalRewards(StuffTables& stuff, const InvasionPortalsRewardsMap& row);

}  // namespace config
