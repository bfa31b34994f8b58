#pragma once
#include "game/config/CellContent.h"
#include "game/config/LocationRecords.h"

namespace config {

// A reward chest as the player wins and sees it. Created as soon as a dungeon, maze boss or tower floor refers to its
// key, and filled in when the chest table is read.
struct RewardChestItem : ICellContent, ICellLevel {
  config::RarityEnum Rarity() const override { return row.Rarity; }
  int Level() const override { return row.Level; }

  RewardChestRow row;
};

}  // namespace config
