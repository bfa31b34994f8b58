/*
 * Checks which gear in a bag counts as an improvement over what is worn. The candidates go into
 * one bag and compete per slot, both with the worn piece and with each other, so a slot has at
 * most one winner here.
 */
#include "game/model/items/BetterGear.h"

#include <gtest/gtest.h>

#include "game/model/items/Bag.h"
#include "game/model/items/Equipment.h"
#include "tests/support/GameTables.h"

using config::GearTypeEnum;
using namespace model;

// With no attributes given, the power depends on the implicit value alone, which makes pieces of
// one slot easy to rank.
static std::shared_ptr<Gear> Piece(GearTypeEnum slot, float power, std::vector<Attribute> attributes = {}) {
  auto gear = std::make_shared<Gear>();
  gear->slot = slot;
  gear->implicit.value = power;
  gear->attributes = std::move(attributes);
  return gear;
}

TEST(BetterGearTest, OnlyTheStrongestGearOfASlotCountsAsBetter) {
  Equipment worn(GameTables());
  worn.PutOn(Piece(GearTypeEnum::Weapon, 10));
  worn.PutOn(Piece(GearTypeEnum::Ring, 10));
  Bag bag(Item::TypeEnum::Equipment, 9);
  const struct {
    std::shared_ptr<Gear> gear;
    bool isBetter;
    const char* why;
  } cases[] = {
      {Piece(GearTypeEnum::Weapon, 11), false, "there is a stronger one"},
      {Piece(GearTypeEnum::Weapon, 12), true, ""},
      {Piece(GearTypeEnum::Weapon, 12), false, "an equally strong one comes first"},
      {Piece(GearTypeEnum::Ring, 10), false, "as good as what is worn"},
      {Piece(GearTypeEnum::Ring, 9, {{config::AttributeEnum::Strength, 5}}), true, "attributes count, too"},
      {Piece(GearTypeEnum::Amulet, 1), true, "nothing is worn there"},
      {Piece(GearTypeEnum::Helmet, 0), false, "it is worth nothing"},
  };
  for (const auto& each : cases) bag.Put(each.gear);
  const BetterGear better(bag, worn);
  for (const auto& each : cases) EXPECT_EQ(better.Has(each.gear.get()), each.isBetter) << each.why;
  EXPECT_FALSE(better.Has(nullptr));

  // The three are the second weapon, the ring with strength and the amulet.
  EXPECT_EQ(better.CountNew(), 3) << "the badge on the bag ignores everything else";
  // Viewing the ring lowers the count without building BetterGear again, so the flag is read at
  // the time of counting.
  better.Find(GearTypeEnum::Ring)->isViewedByPlayer.SetValue(true);
  EXPECT_EQ(better.CountNew(), 2);
}
