/*
 * Puts amounts straight into a loot manager's savings and compares what it pays with short texts
 * such as "Soft 37 ", built from the kind and amount of the entries in their order. SpendSavings
 * pays what the savings suffice for, while CashInSavings also turns gear savings that buy no gear
 * into gold. Savings outlast a call, so the checks within a test build on each other. Other tests
 * cover fixed rewards, the merging of equal loot and the grouping of tower monsters.
 */
#include "game/config/RewardChestItem.h"
#include "game/model/loot/LootManager.h"

#include "engine/core/Random.h"
#include "game/config/Locations.h"
#include "game/model/loot/Balance.h"
#include "game/model/loot/CompactLoot.h"
#include "tests/support/GameTables.h"

using model::Loot;
using model::LootInfo;
using model::LootManager;
using Kinds = LootInfo::Kinds;

namespace {

struct LootManagerTest : testing::Test {
  // Has to stand before the manager, which is constructed with it. The fixed seed repeats the same
  // draws in each test.
  engine::Random random{1};
  LootManager manager{GameTables(), random};
  const model::LootRecipient recipient{{config::PlayerClass::Dwarf, config::PlayerSex::Male}, 10};
};

std::string TextOf(const Loot& loot) {
  std::string text;
  for (const LootInfo& entry : loot) text += fmt::format("{} {} ", engine::NameOf(entry.Kind), entry.Amount);
  return text;
}

std::shared_ptr<model::Resource> Souls(int amount) {
  return model::ItemFactory(GameTables()).GetResource(model::Resource::ResourceEnum::Soul, {}, amount);
}

}  // namespace

TEST_F(LootManagerTest, LootDropsOnceEnoughWorthHasAccumulated) {
  EXPECT_THROW(manager.CashInSavings(recipient), std::logic_error) << "the level isn't set yet";
  manager.SetLevel(1);  // where a monster is worth 6
  manager.Savings.ForGold = 5.5f;
  EXPECT_EQ(TextOf(manager.CashInSavings(recipient)), "");
  manager.Savings.ForGold = 37.75f;
  EXPECT_EQ(TextOf(manager.SpendSavings(recipient)), "Soft 37 ");
  EXPECT_EQ(manager.Savings.ForGold, 0.75f);

  // Gear savings of 3.75 buy nothing and stay as they are until they are cashed in. Then 3 whole
  // gold are paid and the fraction of 0.75 is kept.
  manager.Savings.ForGear = 3.75f;
  EXPECT_EQ(TextOf(manager.SpendSavings(recipient)), "");
  EXPECT_EQ(TextOf(manager.CashInSavings(recipient)), "Soft 3 ") << "the loot isn't worth enough for gear";
  EXPECT_EQ(manager.Savings.ForGear, 0.75f);
}

TEST_F(LootManagerTest, GearDropsAccordingToItsPrice) {
  manager.SetLevel(10);
  manager.Savings.ForGear = 10000;
  const Loot first = manager.SpendSavings(recipient);
  // The average price of a piece is what was spent divided by the pieces received. Savings of 2.5
  // prices must then buy two pieces and leave half a price.
  const float price = (10000 - manager.Savings.ForGear) / static_cast<float>(first.size());
  manager.Savings.ForGear = price * 2.5f;
  EXPECT_EQ(TextOf(manager.SpendSavings(recipient)), "Gear 1 Gear 1 ");
  EXPECT_NEAR(manager.Savings.ForGear, price / 2, 1);
  for (const LootInfo& entry : first) EXPECT_NEAR(dynamic_cast<const model::Gear&>(*entry.Item).Level(), 10, 2);
}

TEST_F(LootManagerTest, LootOfStrongMonstersIsPaidInGoldAmongWeakOnes) {
  // The savings are made at level 50 and cashed in at level 22, where they must become gold in
  // full instead of gear.
  manager.SetLevel(50);
  manager.Savings.ForGear = 10000;
  manager.SetLevel(22);
  EXPECT_EQ(TextOf(manager.CashInSavings(recipient)), "Soft 10000 ");
}

TEST_F(LootManagerTest, BossesDropGearOrGemsAndSouls) {
  manager.SetLevel(10);
  config::Location location;
  location.BossSouls = 6;
  EXPECT_EQ(TextOf(manager.GetDungeonBossLoot(location, recipient)), "Gear 1 Souls 6 ");
  location.BossChests = {&GameTables().RewardChest.At("maze_gem_1")};
  EXPECT_EQ(TextOf(manager.GetDungeonBossLoot(location, recipient)), "Resource 3 Souls 6 ")
      << "the chest's 3 gems instead of gear";
  EXPECT_EQ(TextOf(manager.GetChestLoot(recipient)), "Soft 100 Gear 1 ")
      << "every chest is worth 100 gold, besides its gear";
}

TEST_F(LootManagerTest, TowerAndMazePayGoldAndTheirChests) {
  manager.SetLevel(10);
  const auto* gems = &GameTables().RewardChest.At("maze_gem_1");
  EXPECT_EQ(TextOf(manager.GetTowerLoot({.Gold = 50, .RewardChests = {gems}}, recipient)), "Resource 3 Soft 50 ");
  config::MazeBossInfo boss;
  boss.Gold = 50;
  boss.BossSouls = 6;
  boss.RewardChests = {gems};
  EXPECT_EQ(TextOf(manager.GetMazeBossLoot(boss, recipient)), "Resource 3 Souls 6 Soft 50 ");
}

TEST_F(LootManagerTest, EqualLootIsCombined) {
  // Gold adds up to 5 + 7 = 12 at its first place. The 13000 souls fill the first stack to 10000,
  // and the other 3000 stay where the second stack was.
  const Loot loot{model::SoftInfo(5),
                  model::GearLootInfo(std::make_shared<model::Gear>()),
                  model::SoftInfo(7),
                  model::HardInfo(2),
                  LootInfo::FromItem(Souls(6000)),
                  model::ScrollLootInfo(1),
                  LootInfo::FromItem(Souls(7000))};
  EXPECT_EQ(TextOf(model::CompactLoot(loot)), "Soft 12 Gear 1 Hard 2 Souls 10000 Scroll 1 Souls 3000 ")
      << "a stack holds 10000 souls";
}

TEST(BalanceTest, TowerMonstersAreDealtOutToGroups) {
  using enum config::MonsterType;
  config::TowerLocation floor;
  // The types take turns until they run out: Melee and Range, Melee and Range, then the last Melee
  // with the Zerg.
  floor.MonsterAmounts = {{Melee, 3}, {Range, 2}, {Zerg, 1}};
  constexpr int groups = 3;  // of two monsters each
  EXPECT_EQ(model::Balance::GetGroupsOfMonstersForTower(floor, groups),
            (std::vector{Melee, Range, Melee, Range, Melee, Zerg}));
}
