/*
 * Checks prices and the making of gear against tiny tables with round numbers, so that expected
 * values can be worked out by hand. Each test fills just the tables it needs.
 */
#include "game/config/ItemRecords.h"
#include "game/model/items/ItemFactory.h"
#include "game/model/items/ItemPrices.h"

#include "tests/game/config/SmallData.h"

using namespace config;

namespace {

// The prices are built from the tables, so the tables must be declared first: members are
// initialized in the order of their declaration.
struct Stuff {
  explicit Stuff(const std::function<void(TablesDocument&)>& change) : tables(SmallTables(change)) {}

  Tables tables;
  model::ItemPrices itemPrices{tables};
};

}  // namespace

TEST(ItemPricesTest, MarketPriceOfGearEqualsItsCraftingPrice) {
  const Stuff stuff([](auto& data) {
    Fill(data.Leveling, {{.Level = 1}, {.Level = 20}});  // also limits the level of gear
    Fill(data.EquipmentPrices, {{.ItemLevel = 1, .CraftingPrice = 10}, {.ItemLevel = 5, .CraftingPrice = 51}});
    Fill(data.ItemRaritiesPriceMultiplier, {{RarityEnum::Rare, 1.5f}});
    Fill(data.ShopProducts, {{.ProductID = "hat", .SoftPrice = 7, .HardPrice = 2}});
  });
  model::Gear helmet;
  helmet.SetLevel(9);
  helmet.SetRarity(RarityEnum::Rare);
  // Level 9 uses the row of level 5, the last one not above it: 51 * 1.5 = 76.5, which becomes 76.
  EXPECT_EQ(stuff.itemPrices.GetShopProductPrice("hat", &helmet, CurrencyEnum::Soft), 76)
      << "1.5 times the price from level 5 on, rounded down";
  EXPECT_EQ(stuff.itemPrices.GetShopProductPrice("hat", nullptr, CurrencyEnum::Soft), 7);
  // Gear replaces only the soft price; the hard price still comes from the product.
  EXPECT_EQ(stuff.itemPrices.GetShopProductPrice("hat", &helmet, CurrencyEnum::Hard), 2);
  EXPECT_THROW(stuff.itemPrices.GetShopProductPrice("hat", nullptr, CurrencyEnum::Real), std::runtime_error);
  EXPECT_THROW(stuff.itemPrices.GetShopProductPrice("cap", nullptr, CurrencyEnum::Soft), std::runtime_error);
}

TEST(ItemPricesTest, GearIsMadeFromItsRow) {
  const Stuff stuff([](auto& data) {
    Fill(data.Leveling, {{.Level = 1}, {.Level = 20}});  // also limits the level of gear
    Fill(data.EquipmentTiers, {{.Id = "cap", .ItemLvl = 3}, {.Id = "axe", .ItemLvl = 12}});
    Fill(data.EquipmentMods, {{.Level = 10, .Parameter = 10}, {.Level = 14, .Parameter = 40}});
    Fill(data.ImplicitParameterPenalty, {{RarityEnum::Rare, 0.8f}});
  });
  const auto axe = model::ItemFactory(stuff.tables).GetGear(stuff.tables.equipments.At("axe"), RarityEnum::Rare, {});
  EXPECT_EQ(axe->Level(), 12);
  EXPECT_EQ(axe->tier.id, "axe");
  // Level 12 lies between the rows of 10 and 14. The first gives 10 * 0.8 = 8, while the second
  // would give 32.
  EXPECT_EQ(axe->implicit.value, 8) << "both rows are two levels away, so the first one counts";
}
