/*
 * Checks the rarities, wearers and attributes of the gear that ItemFactory makes from the real
 * tables. The random tests use fixed seeds, so a run can be repeated exactly.
 */
#include "game/config/ItemRecords.h"
#include "game/model/items/ItemFactory.h"

#include "engine/core/Random.h"
#include "game/config/TableLookups.h"
#include "tests/support/GameTables.h"

using config::GearTypeEnum;
using config::RarityEnum;
using model::ItemFactory;

constexpr model::Wearer dwarf{config::PlayerClass::Dwarf, config::PlayerSex::Male};

// The comment in content/tables/ItemRarity.txt gives these shares, rounded.
TEST(ItemFactoryTest, RaritiesDropAsOftenAsTheTableSays) {
  const struct {
    bool isBoss;
    std::array<double, 4> shares;
  } cases[] = {{false, {0.78, 0.2, 0.017, 0.0005}}, {true, {0.3, 0.45, 0.2, 0.05}}};
  // The tolerance below is 1 % of all drops, which is 200 pieces for each rarity.
  constexpr int drops = 20000;
  engine::Random random(1);
  for (const auto& [isBoss, shares] : cases) {
    std::array<int, 4> dropped{};
    for (int i = 0; i < drops; ++i) {
      ++dropped.at(static_cast<size_t>(ItemFactory(GameTables()).GetRandomRarity(random, isBoss)));
    }
    for (size_t i = 0; i < shares.size(); ++i) EXPECT_NEAR(dropped.at(i), shares.at(i) * drops, 0.01 * drops) << i;
  }
}

TEST(ItemFactoryTest, OfflineLootHasFixedSharesOfRarities) {
  std::vector<int> pieces;
  for (const auto& [rarity, count] : ItemFactory(GameTables()).SplitByRarity(46)) pieces.push_back(count);
  // 26, 9 and 3 % of 46 are 11.96, 4.14 and 1.38, rounded to 12, 4 and 1. The first rarity gets 46
  // - 17 = 29.
  EXPECT_EQ(pieces, (std::vector{29, 12, 4, 1}))
      << "not random, but 62, 26, 9 and 3 %; the most frequent gets the remainder";
}

TEST(ItemFactoryTest, GearIsMadeForItsWearer) {
  engine::Random random(1);
  for (const model::Wearer& wearer : {dwarf, {config::PlayerClass::Drow, config::PlayerSex::Female}}) {
    // Going through the members of the enum includes new slots automatically, so the tables need
    // gear in each slot for both wearers.
    for (const auto& [name, slot] : engine::Members<GearTypeEnum>()) {
      const auto gear = ItemFactory(GameTables()).GetRandomGear(slot, RarityEnum::Rare, 20, wearer, random);
      const config::EquipmentTiersRow& row = GameTables().equipments.At(gear->id);
      EXPECT_TRUE(Includes(row.PlayerClass, wearer.playerClass) && Includes(row.PlayerSex, wearer.sex)) << name;
    }
  }
}

TEST(ItemFactoryTest, AttributesShareAFixedNumberOfPoints) {
  const ItemFactory items(GameTables());
  const int points = config::TableLookups(GameTables()).GetAttributeBaseValue(GearTypeEnum::Amulet, 30);
  engine::Random random(5);
  for (int i = 0; i < 200; ++i) {
    // The number of the rarity also decides how many attributes there are: 0 gives one and 3 gives
    // four.
    const auto rarity = static_cast<RarityEnum>(i % 4);
    const auto gear = items.GetRandomGear(GearTypeEnum::Amulet, rarity, 30, dwarf, random);
    float sum = 0;
    for (const model::Attribute& attribute : gear->attributes) {
      // Luck may shift points between attributes, but each keeps at least half of the base value,
      // rounded down.
      EXPECT_GE(attribute.value, static_cast<float>(points / 2));
      sum += attribute.value;
    }
    EXPECT_EQ(gear->attributes.size(), static_cast<size_t>(i % 4 + 1));
    // Compared exactly, so rounding must not lose a point: three attributes share exactly three
    // times the base value.
    EXPECT_EQ(sum, static_cast<float>(points * (i % 4 + 1)));
  }
}
