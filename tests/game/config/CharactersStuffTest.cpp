/*
 * Tests the lookups for heroes, levels, dungeons, shop prices and gear on small tables. Each test
 * describes its rows in a lambda, and the Stuff helper turns them into finished tables with both
 * lookup classes on top. Expected errors are exceptions, apart from negative experience, which is
 * logged and treated as level 1.
 */
#include "game/config/CharactersStuff.h"

#include "game/config/CraftStuff.h"
#include "game/config/Passes.h"
#include "tests/game/config/SmallData.h"
#include "tests/support/ExpectLog.h"

using namespace config;

namespace {

// The lookups are constructed while the tables are still empty, and the constructor's body fills
// these afterwards. So the lookups must refer to this object's tables and not copy rows when they
// are constructed. The order of the members matters as well: craft needs tables, and characters
// needs both.
struct Stuff {
  explicit Stuff(const std::function<void(StuffStorageData&)>& change) {
    StuffStorageData data = SmallData();
    change(data);
    tables = PostProcess(std::move(data));
  }

  StuffTables tables;
  CraftStuff craft{tables};
  CharactersStuff characters{tables, craft};
};

}  // namespace

TEST(CharactersStuff, ExperienceReachesALevel) {
  const Stuff stuff([](auto& data) { Fill(data.Leveling, {{1, 0}, {2, 100}, {3, 300}}); });
  // A level starts exactly at its experience: 99.5 is still level 1 and 100 is level 2. Anything
  // beyond the last row stays at level 3.
  const std::pair<float, int> levels[] = {{0, 1}, {99.5f, 1}, {100, 2}, {1000, 3}};
  for (const auto& [experience, level] : levels) EXPECT_EQ(stuff.characters.GetPlayerLevel(experience), level);
  EXPECT_TRUE(stuff.characters.IsMaxExperiance(300));
  // Level 2 spans 100 to 300, so 150 is (150 - 100) / (300 - 100) = 0.25 of the way. On the last
  // level there is no next one, and the progress is 1.
  EXPECT_EQ(stuff.characters.GetPlayerLevelProgress(150), 0.25f);
  EXPECT_EQ(stuff.characters.GetPlayerLevelProgress(1000), 1);
  ExpectLog("Negative experience -5");
  EXPECT_EQ(stuff.characters.GetPlayerLevel(-5), 1);
}

TEST(CharactersStuff, HeroesAreKnownByClassAndSex) {
  const Stuff stuff([](auto& data) {
    Fill(data.PlayerParameters, {{.Id = "drow_female", .Class = PlayerClass::Drow, .Sex = PlayerSex::Female},
                                 {.Id = "dwarf_male", .Class = PlayerClass::Dwarf},
                                 {.Id = "dwarf_female", .Class = PlayerClass::Dwarf}});
  });
  EXPECT_EQ(CharactersStuff::GetPlayerID(PlayerClass::Drow, PlayerSex::Female), "drow_female");
  // The IDs come from a static method and don't depend on the three rows above.
  EXPECT_EQ(CharactersStuff::GetAllPlayersIDs().size(), 9u);
  EXPECT_EQ(stuff.characters.GetPlayerGender("drow_female"), PlayerSex::Female);
  EXPECT_THROW(stuff.characters.GetPlayerClass("orc_male"), std::runtime_error);
  // Two rows have the class Dwarf, so the class alone doesn't identify one hero.
  EXPECT_THROW(stuff.characters.GetPlayerClassAvailability(PlayerClass::Dwarf), std::runtime_error);
}

TEST(CharactersStuff, DungeonsBehindAndAhead) {
  const Stuff stuff([](auto& data) {
    Fill(data.Dungeons, {{.Id = "a", .Monsters0 = "None", .BossChestName = ""},
                         {.Id = "b", .Monsters0 = "None", .BossChestName = ""}});
  });
  using Ids = std::vector<std::string>;
  // The argument is the number of completed dungeons, counted from the start of the table. With
  // both completed, no available one is left.
  EXPECT_EQ(stuff.characters.GetCompletedLocationsIDs(1), Ids{"a"});
  EXPECT_EQ(stuff.characters.GetAveilableLocationsIDs(1), Ids{"b"});
  EXPECT_EQ(stuff.characters.GetAveilableLocationsIDs(2), Ids{});
}

TEST(CharactersStuff, TheMarketAsksForGearWhatMakingItCosts) {
  const Stuff stuff([](auto& data) {
    Fill(data.Leveling, {{.Level = 1}, {.Level = 20}});
    Fill(data.EquipmentPrices, {{.ItemLevel = 1, .CraftingPrice = 10}, {.ItemLevel = 5, .CraftingPrice = 51}});
    Fill(data.ItemRaritiesPriceMultiplier, {{RarityEnum::Rare, 1.5f}});
    Fill(data.ShopProducts, {{.ProductID = "hat", .SoftPrice = 7, .HardPrice = 2}});
  });
  model::Gear helmet;
  helmet.SetLevel(9);
  helmet.SetRarity(RarityEnum::Rare);
  // Level 9 uses the price row of level 5, the last one reached: 51 * 1.5 = 76.5, which becomes
  // 76. The gear replaces only the soft price. Without it the product's own 7 applies, and the
  // hard price stays 2 either way.
  EXPECT_EQ(stuff.characters.GetShopProductPrice("hat", &helmet, CurrencyEnum::Soft), 76);
  EXPECT_EQ(stuff.characters.GetShopProductPrice("hat", nullptr, CurrencyEnum::Soft), 7);
  EXPECT_EQ(stuff.characters.GetShopProductPrice("hat", &helmet, CurrencyEnum::Hard), 2);
  EXPECT_THROW(stuff.characters.GetShopProductPrice("hat", nullptr, CurrencyEnum::Real), std::runtime_error);
  EXPECT_THROW(stuff.characters.GetShopProductQuantity("cap"), std::runtime_error);
}

TEST(CraftStuff, FindsEverythingOfAGearByItsId) {
  const Stuff stuff([](auto& data) {
    Fill(data.Leveling, {{.Level = 1}, {.Level = 20}});
    Fill(data.EquipmentTiers,
         {{.Id = "far", .ItemLvl = 3, .PlayerClass = PlayerClass::Any, .PlayerSex = PlayerSex::Unisex},
          {.Id = "axe", .ItemLvl = 12, .PlayerClass = PlayerClass::Dwarf, .PlayerSex = PlayerSex::Male}});
    Fill(data.EquipmentMods, {{.Level = 10, .Parameter = 10}, {.Level = 14, .Parameter = 40}});
    Fill(data.ImplicitParameterPenalty, {{RarityEnum::Rare, 0.8f}});
  });
  EXPECT_EQ(stuff.craft.GetGearLevel("axe"), 12);
  EXPECT_EQ(stuff.craft.GetGearTier("axe").ID, "axe");
  // The axe has level 12, as far from the mod row of level 10 as from that of 14. The earlier row
  // wins the tie: 10 * 0.8 = 8, where the other would give 32.
  EXPECT_EQ(stuff.craft.GetGearImplicit("axe", RarityEnum::Rare).Value, 8) << "two levels either way: the first row";
  for (const char* missing : {"sword", "axe"}) {  // the axe, because Common has no penalty here
    EXPECT_THROW(stuff.craft.GetGearImplicit(missing, RarityEnum::Common), std::runtime_error);
  }
}
