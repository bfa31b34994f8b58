/*
 * Lets a hero find amulets and checks whether they are kept, sold or recycled, depending on the
 * setting for their rarity, the gear the hero already has and the room in the bag. Find does the
 * whole round: it creates an amulet, picks it up for the account and reads the outcome from the
 * view. Kept amulets stay in the bag, so each call may change the result of the next.
 */
#include "game/model/loot/LootPiece.h"

#include "game/model/account/Account.h"
#include "game/model/items/ItemFactory.h"
#include "tests/support/GameTables.h"
#include "tests/support/TestContext.h"

using config::RarityEnum;
using Action = model::AutoOperationLootSetting::ActionType;

namespace {

struct LootPieceTest : testing::Test {
  LootPieceTest() { account.SelectHero(account.AddHero("dwarf_male", "Tester", {}).id); }

  model::Hero& Hero() { return account.SelectedHero(); }
  void Choose(RarityEnum rarity, Action action) { account.autoOperationLootSetting.ChangeSetting(rarity, action); }

  std::shared_ptr<model::Gear> Amulet(RarityEnum rarity) {
    return model::ItemFactory(GameTables())
        .GetGear(config::GearTypeEnum::Amulet, rarity, 1, {Hero().playerClass, Hero().sex});
  }

  // The hero finds an amulet. Returns what a cell says about it: "kept", "sold" or "recycled".
  std::string Find(RarityEnum rarity) {
    model::LootPiece found = model::GearLoot(Amulet(rarity));
    found.PickUp(account, "loot");
    const auto discarded = std::dynamic_pointer_cast<const model::DiscardedItem>(found.View());
    if (!discarded) return "kept";
    return discarded->gold > 0 ? "sold" : "recycled";
  }

  // The account is constructed with the context, so the context has to be declared first. Both
  // exist before the constructor's body adds the hero.
  TestContext context{GameTables()};
  model::Account account{context};
};

}  // namespace

TEST_F(LootPieceTest, GearIsSoldOrRecycledIfThePlayerWantsThat) {
  // With a legendary amulet on, the hero has no need for the weaker ones found below, so the
  // settings can take effect.
  Hero().equipment.PutOn(Amulet(RarityEnum::Legendary));
  int changes = 0;  // of the bag, which reports each new piece
  const auto connection = Hero().inventory.Cells().onChange.Connect([&] { ++changes; });
  Choose(RarityEnum::Common, Action::Sell);
  Choose(RarityEnum::Rare, Action::Recycle);
  EXPECT_EQ(Find(RarityEnum::Common), "sold");
  EXPECT_EQ(Find(RarityEnum::Rare), "recycled");
  EXPECT_GT(Hero().Gold(), 0);
  // What recycling leaves behind has the rarity of the recycled amulet. The sold common one must
  // leave nothing here.
  for (const auto& cell : Hero().resources.Cells()) EXPECT_EQ(cell->Held()->Rarity(), RarityEnum::Rare);
  EXPECT_EQ(changes, 0);
  EXPECT_EQ(Find(RarityEnum::Unique), "kept");
  EXPECT_EQ(changes, 1);
}

// The setting counts for all heroes. A new one needs gear that another one has no use for.
TEST_F(LootPieceTest, BestGearIsNeverSoldAutomatically) {
  for (const RarityEnum rarity : {RarityEnum::Common, RarityEnum::Rare}) Choose(rarity, Action::Sell);
  Hero().inventory.capacity = 1;
  EXPECT_EQ(Find(RarityEnum::Common), "kept") << "the hero has no amulet yet";
  Hero().equipment.PutOn(Amulet(RarityEnum::Common));
  EXPECT_EQ(Find(RarityEnum::Common), "sold");
  EXPECT_EQ(Find(RarityEnum::Rare), "kept") << "although the bag is full";
  EXPECT_EQ(Find(RarityEnum::Rare), "sold") << "the bag already has one that is as good";
}

TEST_F(LootPieceTest, FoundGearThatFindsNoRoomIsSold) {
  // No setting is chosen here, so the lack of room alone decides: the first amulet fills the
  // single cell and the second is sold.
  Hero().equipment.PutOn(Amulet(RarityEnum::Legendary));
  Hero().inventory.capacity = 1;
  EXPECT_EQ(Find(RarityEnum::Common), "kept");
  EXPECT_EQ(Find(RarityEnum::Common), "sold");
}
