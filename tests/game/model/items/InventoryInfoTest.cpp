/*
 * Checks the merging, swapping and spending of stacks in CellInfo and InventoryInfo, and the
 * effect of sharpness and gems on the gear in a SlotInfo. Items are handed over as shared
 * pointers, so the tests compare pointers to see whether a cell kept, returned or rejected an
 * item.
 */
#include "game/model/items/InventoryInfo.h"

#include "game/model/items/EquipmentInfo.h"
#include "game/model/items/ItemFactory.h"
#include "tests/support/GameTables.h"

using model::Resource;

namespace {

// The maximum doesn't limit the quantity given here, so a stack of 80 with a maximum of 50 is
// possible.
std::shared_ptr<Resource> Metal(int quantity, int max = 50) {
  auto metal = std::make_shared<Resource>(Resource::ResourceEnum::Metal);
  metal->SetQuantity(quantity);
  metal->Max = max;
  return metal;
}

}  // namespace

TEST(CellInfoTest, EqualStacksAreMergedUpToTheirMaximum) {
  // In the last case the cell already holds too much: 70 + 5 is split into the full 50 and a rest
  // of 25.
  const struct { int existing, offered, merged, rest; } cases[] = {{10, 30, 40, 0}, {40, 30, 50, 20}, {70, 5, 50, 25}};
  for (const auto& [existing, offered, merged, rest] : cases) {
    model::CellInfo<model::Item> cell(model::Item::TypeEnum::Resources);
    const auto stack = Metal(existing), added = Metal(offered);
    EXPECT_EQ(cell.PlaceItem(stack), nullptr);
    // Null means that the cell has taken everything; otherwise the caller gets its own stack back
    // and has to keep the rest.
    EXPECT_EQ(cell.PlaceItem(added), rest > 0 ? added : nullptr);
    EXPECT_EQ(stack->Quantity(), merged);
    EXPECT_EQ(added->Quantity(), rest > 0 ? rest : offered);
  }
}

TEST(CellInfoTest, DifferentItemsAreSwappedAndOtherTypesRejected) {
  model::CellInfo<model::Item> cell(model::Item::TypeEnum::Resources);
  const auto common = Metal(5), rare = Metal(5);
  rare->SetRarity(config::RarityEnum::Rare);
  cell.PlaceItem(common);
  // A different rarity is enough to prevent merging, so the cell hands out what it held before.
  EXPECT_EQ(cell.PlaceItem(rare), common);
  const auto helmet = std::make_shared<model::Gear>();
  EXPECT_EQ(cell.PlaceItem(helmet), helmet);
  EXPECT_EQ(cell.Held(), rare);
  EXPECT_TRUE(cell.IsNewItem);
  // The flag of the cell follows the item it holds, even though the cell itself isn't touched.
  rare->IsViewedByPlayer.SetValue(true);
  EXPECT_FALSE(cell.IsNewItem);
}

TEST(InventoryInfoTest, BagFillsStacksFirstAndMayExceedItsCapacity) {
  model::InventoryInfo bag(model::Item::TypeEnum::Resources, 2);
  bag.CramItemViolently(Metal(45));
  bag.CramItemViolently(Metal(80));
  ASSERT_EQ(bag.Count(), 2);
  // The first cell takes 5 to reach 50, so 75 of the 80 remain for the second.
  EXPECT_EQ(std::dynamic_pointer_cast<Resource>(bag.Cells()[1]->Held())->Quantity(), 75);
  bag.CramItemViolently(std::make_shared<Resource>(Resource::ResourceEnum::Soul));
  // The soul can't join the metal and opens a third cell in a bag for two: 2 - 3 = -1.
  EXPECT_EQ(bag.FreeSpace(), -1);
  EXPECT_THROW(bag.CramItemViolently(std::make_shared<model::Gear>()), std::invalid_argument);
}

TEST(InventoryInfoTest, PaymentUsesUpOneStackAfterAnother) {
  model::InventoryInfo bag(model::Item::TypeEnum::Resources, 3);
  for (const int quantity : {20, 10, 5}) bag.Add(Metal(quantity));
  bag.TakeStack(*Metal(1), 12);
  // 20 + 10 + 5 - 12 = 23. Two stacks remain, whereas taking the 12 from the stack of 20 would
  // have left three.
  EXPECT_EQ(bag.Peek(*Metal(1)), 23);
  EXPECT_EQ(bag.Count(), 2);
}

TEST(SlotInfoTest, SharpnessAndGemsStayWhenTheGearChanges) {
  const model::ItemFactory items(GameTables());
  model::SlotInfo slot(config::GearTypeEnum::Helmet, GameTables());
  const auto helmet = std::make_shared<model::Gear>();
  helmet->Implicit.Value = 100;
  helmet->Attributes = {{config::AttributeEnum::Strength, 10}};
  slot.Quality.SetValue(1);
  slot.Sockets[2].SocketedStone.SetValue(items.GetGem(model::Gem::GemTypeEnum::Strength, 1));
  // Without gear, neither the sharpness nor the gem is worth anything.
  EXPECT_EQ(slot.GetPowerValue(), 0);

  slot.PlaceItem(helmet);
  constexpr float powerPerPoint = 1.375f;  // of an attribute
  const float gem = GameTables().Gems.At(1).Attribute;
  // The first step of sharpening adds 5 %, so 100 becomes 105. This number is written out here and
  // must follow the table.
  EXPECT_FLOAT_EQ(slot.GetQualifiedImplicit(), 105);
  EXPECT_EQ(slot.GetQualifiedAttribute(config::AttributeEnum::Strength), 10 + gem);
  EXPECT_FLOAT_EQ(slot.GetPowerValue(), 105 + powerPerPoint * (10 + gem));
}

TEST(SlotInfoTest, MergedGemAlsoRaisesEndurance) {
  model::SlotInfo slot(config::GearTypeEnum::Helmet, GameTables());
  slot.PlaceItem(std::make_shared<model::Gear>());
  slot.Sockets[0].SocketedStone.SetValue(
      model::ItemFactory(GameTables()).GetGem(model::Gem::GemTypeEnum::VitalityDexterity, 2));
  const config::DoubleGemsMap& gem = GameTables().DoubleGems.At(2);
  EXPECT_EQ(slot.GetQualifiedAttribute(config::AttributeEnum::Dexterity), gem.Attribute0);
  EXPECT_EQ(slot.GetQualifiedAttribute(config::AttributeEnum::Endurance), gem.Attribute1);
}
