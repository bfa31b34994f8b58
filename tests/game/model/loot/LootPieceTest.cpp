#include "game/model/loot/LootPiece.h"

#include <optional>

#include "game/model/account/Account.h"
#include "game/model/items/ItemFactory.h"
#include "tests/support/GameTables.h"
#include "tests/support/TestContext.h"

TEST(LootPieceTest, GearIsDisplayedAsKeptSoldOrRecycled) {
  using Action = model::AutoOperationLootSetting::ActionType;
  TestContext context{GameTables()};
  model::Account account{context};
  const model::Hero& hero = account.AddHero("dwarf_male", "Tester", {});
  account.SelectHero(hero.Id);
  constexpr auto rarity = config::RarityEnum::Common;
  const auto discardedFor = [&](Action action) -> std::optional<int> {
    account.AutoOperationLootSetting.ChangeSetting(rarity, action);
    model::LootPiece found = model::GearLoot(
        model::ItemFactory(GameTables()).GetGear(config::GearTypeEnum::Ring, rarity, 1, {hero.Class, hero.Sex}));
    found.GiveTo(account, "loot");
    const auto discarded = std::dynamic_pointer_cast<const model::DiscardedItem>(found.View());
    if (!discarded) return {};
    return discarded->Gold;
  };
  EXPECT_FALSE(discardedFor(Action::None).has_value());
  EXPECT_GT(discardedFor(Action::Sell), 0);
  EXPECT_EQ(discardedFor(Action::Recycle), 0);
}
