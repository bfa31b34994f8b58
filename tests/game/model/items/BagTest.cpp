/*
 * Checks how stacks of materials merge, swap and get spent in single cells and in whole bags, and
 * how a slot combines its gear with its sharpness and gems. The bag tests compare quantities cell
 * by cell, which also pins the order in which stacks are filled and used up. The slot tests take
 * the effects of sharpening and gems from the game tables, so they hold when those numbers are
 * rebalanced.
 */
#include "game/config/ItemRecords.h"
#include "game/model/items/Bag.h"

#include "game/config/TableLookups.h"
#include "game/model/items/Equipment.h"
#include "game/model/items/ItemFactory.h"
#include "tests/support/GameTables.h"

using model::Resource;

namespace {

// A stack may start above its maximum, such as 70 of 50; the tests use this for oversized stacks.
std::shared_ptr<Resource> Metal(int quantity, int max = 50) {
  auto metal = std::make_shared<Resource>(Resource::ResourceEnum::Metal);
  metal->SetQuantity(quantity);
  metal->max = max;
  return metal;
}

// Needs a bag of resources, as the cast gives null for other items.
std::vector<int> QuantitiesIn(const model::Bag& bag) {
  std::vector<int> quantities;
  for (const auto& cell : bag.Cells())
    quantities.push_back(std::dynamic_pointer_cast<Resource>(cell->Held())->Quantity());
  return quantities;
}

}  // namespace

TEST(ItemCellTest, EqualStacksAreMergedUpToTheirMaximum) {
  // 40 + 30 makes 70, of which 50 stay and 20 are left over. With 70 + 5, the excess of the
  // existing stack moves out as well: 75 - 50 = 25.
  const struct {
    int existing, offered, merged, rest;
  } cases[] = {{10, 30, 40, 0}, {40, 30, 50, 20}, {70, 5, 50, 25}};
  for (const auto& [existing, offered, merged, rest] : cases) {
    model::ItemCell<model::Item> cell(model::Item::TypeEnum::Resources);
    const auto stack = Metal(existing), added = Metal(offered);
    EXPECT_EQ(cell.PlaceItem(stack), nullptr);
    // The offered object itself comes back with the rest, or null if nothing is left.
    EXPECT_EQ(cell.PlaceItem(added), rest > 0 ? added : nullptr);
    EXPECT_EQ(stack->Quantity(), merged);
    // A stack that was merged completely keeps its old quantity, so it must not be counted again.
    EXPECT_EQ(added->Quantity(), rest > 0 ? rest : offered);
  }
}

TEST(ItemCellTest, DifferentItemsAreSwappedAndOtherTypesRejected) {
  model::ItemCell<model::Item> cell(model::Item::TypeEnum::Resources);
  const auto common = Metal(5), rare = Metal(5);
  rare->SetRarity(config::RarityEnum::Rare);
  cell.PlaceItem(common);
  EXPECT_EQ(cell.PlaceItem(rare), common);
  const auto helmet = std::make_shared<model::Gear>();
  // A rejected item is returned just like a swapped one; only comparing the pointers tells the two
  // apart.
  EXPECT_EQ(cell.PlaceItem(helmet), helmet);
  EXPECT_EQ(cell.Held(), rare);
  EXPECT_TRUE(cell.isNewItem);
  rare->isViewedByPlayer.SetValue(true);
  EXPECT_FALSE(cell.isNewItem);
}

TEST(BagTest, BagFillsStacksFirstAndMayExceedItsCapacity) {
  model::Bag bag(model::Item::TypeEnum::Resources, 2);
  bag.Put(Metal(45));
  bag.Put(Metal(80));
  // 45 is filled up to 50 with 5 of the 80, and the other 75 go into one new cell, despite the
  // maximum of 50.
  EXPECT_EQ(QuantitiesIn(bag), (std::vector{50, 75}));
  bag.Put(std::make_shared<Resource>(Resource::ResourceEnum::Soul));
  EXPECT_EQ(bag.FreeSpace(), -1);
  EXPECT_THROW(bag.Put(std::make_shared<model::Gear>()), std::invalid_argument);
}

TEST(BagTest, PaymentUsesUpTheLastStacksFirst) {
  model::Bag bag(model::Item::TypeEnum::Resources, 3);
  // Put would merge these into a single stack of 35.
  for (const int quantity : {20, 10, 5}) bag.PutSeparately(Metal(quantity));
  // The single piece of metal only names the kind. The 12 are made up of the last 5 and 7 of the
  // 10, which leaves 20 and 3 and removes the empty cell.
  bag.TakeStack(*Metal(1), 12);
  EXPECT_EQ(QuantitiesIn(bag), (std::vector{20, 3}));
}

TEST(GearSlotTest, SharpnessAndGemsOfASlotImproveItsGear) {
  const model::ItemFactory items(GameTables());
  model::GearSlot slot(config::GearTypeEnum::Helmet, GameTables());
  const auto helmet = std::make_shared<model::Gear>();
  helmet->implicit.value = 100;
  helmet->attributes = {{config::AttributeEnum::Strength, 10}};
  slot.sharpness.SetValue(1);  // sharpened once
  slot.sockets[2].socketedStone.SetValue(items.GetGem(model::Gem::GemTypeEnum::Strength, 1));
  EXPECT_EQ(slot.GetPowerValue(), 0);

  slot.PlaceItem(helmet);
  const float sharpened = 100 * GameTables().sharpening.GetStep(1).multiplier;
  const float strength = 10 + GameTables().gems.At(1).Attribute;
  EXPECT_FLOAT_EQ(slot.ImplicitWithSharpness(), sharpened);
  EXPECT_EQ(slot.AttributeWithGems(config::AttributeEnum::Strength), strength);
  const config::TableLookups lookups(GameTables());
  EXPECT_FLOAT_EQ(slot.GetPowerValue(), sharpened * lookups.GetPower(helmet->implicit.type) +
                                            strength * lookups.GetPower(config::AttributeEnum::Strength));
}

TEST(GearSlotTest, DoubleGemRaisesTwoAttributes) {
  model::GearSlot slot(config::GearTypeEnum::Helmet, GameTables());
  slot.PlaceItem(std::make_shared<model::Gear>());
  slot.sockets[0].socketedStone.SetValue(
      model::ItemFactory(GameTables()).GetGem(model::Gem::GemTypeEnum::VitalityDexterity, 2));
  // The first attribute of the row is dexterity and the second endurance, the reverse of the order
  // in the gem's name.
  const config::DoubleGemsRow& gem = GameTables().doubleGems.At(2);
  EXPECT_EQ(slot.AttributeWithGems(config::AttributeEnum::Dexterity), gem.Attribute0);
  EXPECT_EQ(slot.AttributeWithGems(config::AttributeEnum::Endurance), gem.Attribute1) << "from the vitality";
}
