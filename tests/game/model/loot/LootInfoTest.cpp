/*
 * Gives a ring to an account under three settings for its rarity and checks what the loot then
 * shows: no discarded item if it was kept, one with gold if sold, one without gold if recycled.
 */
#include "game/model/loot/LootInfo.h"

#include "game/model/account/Player.h"
#include "game/model/items/ItemFactory.h"
#include "tests/support/GameTables.h"
#include "tests/support/TestContext.h"

TEST(LootInfoTest, GearIsDisplayedAsKeptSoldOrRecycled) {
  using Action = model::AutoOperationLootSetting::ActionType;
  TestContext context{GameTables()};
  model::Player account{context};
  const model::Character& hero = account.AddCharacter("dwarf_male", "Tester", {});
  account.SelectCharacter(hero.Id);
  constexpr auto rarity = config::RarityEnum::Common;
  const auto find = [&](Action action) {
    account.AutoOperationLootSetting.ChangeSetting(rarity, action);
    model::LootInfo found = model::GearLootInfo(
        model::ItemFactory(GameTables()).GetGear(config::GearTypeEnum::Ring, rarity, 1, {hero.Class, hero.Sex}));
    found.GiveTo(account, "loot");
    // The cast gives null if the view is anything but a discarded item, which stands for kept gear
    // here.
    return std::dynamic_pointer_cast<const model::DiscardedItem>(found.View());
  };
  EXPECT_EQ(find(Action::None), nullptr);
  EXPECT_GT(find(Action::Sell)->Gold, 0);
  EXPECT_EQ(find(Action::Recycle)->Gold, 0);
}
