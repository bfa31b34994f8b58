#pragma once
#include "game/config/CellViews.h"
#include "game/config/LocationRecords.h"

namespace config {

// A reward chest as the player wins and sees it. Created as soon as a dungeon, maze boss or tower floor refers to its
// key, and filled in when the chest table is read.
struct RewardChestItem : ICellItemView, ICellLevelItemView {
  config::RarityEnum Rarity() const override { return Map.Rarity; }
  int Level() const override { return Map.Level; }

  RewardChestMap Map;
};

}  // namespace config
