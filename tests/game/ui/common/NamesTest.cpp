/*
 * Checks that gear wrapped in a DiscardedItem gets the same name from NameOf as the bare gear.
 */
#include "game/ui/common/Names.h"

#include <gtest/gtest.h>

#include "game/model/items/Gear.h"
#include "game/model/loot/LootPiece.h"

TEST(NamesTest, DiscardedGearKeepsItsName) {
  const auto helmet = std::make_shared<model::Gear>();
  helmet->tier.localeID = "helmet";
  EXPECT_EQ(ui::NameOf(model::DiscardedItem(helmet, 45)), ui::NameOf(*helmet));
}
