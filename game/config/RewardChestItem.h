#pragma once
#include "game/config/CellViews.h"
#include "game/config/LocationRecords.h"

namespace config {

// A reward chest as it is won and shown. It exists as soon as a dungeon, a maze boss or a floor names its key; the
// table of chests fills it.
struct RewardChestItem : ICellItemView, ICellLevelItemView {
  config::RarityEnum Rarity() const override { return Map.Rarity; }
  int Level() const override { return Map.Level; }

  RewardChestMap Map;
};

}  // namespace config
