/*
 * Sets the credit of the loot rules by hand and checks which loot they make of it, written as kind
 * and amount in the order of payment. TakeEarnedLoot hands out what the credit already buys, and
 * CashIn also pays leftover gear credit as gold. Both need a level to be set first and leave the
 * unpaid rest in the credit, which the next check in the same test starts from. The remaining
 * tests look at rewards for bosses, chests, tower and maze and at how equal loot is merged.
 */
#include "game/config/RewardChestItem.h"
#include "game/model/loot/LootRules.h"

#include "engine/core/Random.h"
#include "game/config/Locations.h"
#include "game/model/loot/CompactLoot.h"
#include "game/model/loot/RunLoot.h"
#include "tests/support/GameTables.h"

using model::Loot;
using model::LootPiece;
using model::LootRules;
using Kinds = LootPiece::Kinds;

namespace {

struct LootRulesTest : testing::Test {
  engine::Random random{1};
  // Keeps using the generator above, so that one must be declared first. Some tests also pass the
  // same generator to the reward methods, which means that their draws share one sequence.
  LootRules rules{GameTables(), random};
  const model::LootRecipient recipient{{config::PlayerClass::Dwarf, config::PlayerSex::Male}, 10};
};

std::string TextOf(const Loot& loot) {
  std::string text;
  for (const LootPiece& entry : loot) text += fmt::format("{} {} ", engine::NameOf(entry.kind), entry.amount);
  return text;
}

std::shared_ptr<model::Resource> Souls(int amount) {
  return model::ItemFactory(GameTables()).GetResource(model::Resource::ResourceEnum::Soul, {}, amount);
}

}  // namespace

TEST_F(LootRulesTest, LootDropsOnceEnoughWorthHasAccumulated) {
  EXPECT_THROW(rules.CashIn(recipient), std::logic_error) << "the level isn't set yet";
  rules.SetLevel(1);  // where a monster is worth 6
  // Gold credit of 5.5 is below the 6 that a monster is worth, so even cashing in pays nothing.
  // With 37.75 the whole 37 are paid and 0.75 remains.
  rules.credit.forGold = 5.5f;
  EXPECT_EQ(TextOf(rules.CashIn(recipient)), "");
  rules.credit.forGold = 37.75f;
  EXPECT_EQ(TextOf(rules.TakeEarnedLoot(recipient)), "Gold 37 ");
  EXPECT_EQ(rules.credit.forGold, 0.75f);

  rules.credit.forGear = 3.75f;
  EXPECT_EQ(TextOf(rules.TakeEarnedLoot(recipient)), "");
  EXPECT_EQ(TextOf(rules.CashIn(recipient)), "Gold 3 ") << "the loot isn't worth enough for gear";
  EXPECT_EQ(rules.credit.forGear, 0.75f);
}

TEST_F(LootRulesTest, GearDropsAccordingToItsPrice) {
  rules.SetLevel(10);
  rules.credit.forGear = 10000;
  const Loot first = rules.TakeEarnedLoot(recipient);
  const float price = (10000 - rules.credit.forGear) / static_cast<float>(first.size());
  // Enough for two pieces at the average price found above, but not for a third. The rest may
  // differ from half a price by 1.
  rules.credit.forGear = price * 2.5f;
  EXPECT_EQ(TextOf(rules.TakeEarnedLoot(recipient)), "Gear 1 Gear 1 ");
  EXPECT_NEAR(rules.credit.forGear, price / 2, 1);
  // The cast to a reference throws if an entry holds something other than gear, so this also
  // checks the kind of the item.
  for (const LootPiece& entry : first) EXPECT_NEAR(dynamic_cast<const model::Gear&>(*entry.item).Level(), 10, 2);
}

TEST_F(LootRulesTest, LootOfStrongMonstersIsPaidInGoldAmongWeakOnes) {
  rules.SetLevel(50);
  rules.credit.forGear = 10000;
  // Lowering the level keeps the credit. All 10000 come out as gold, since gear earned at level 50
  // has no place at level 22.
  rules.SetLevel(22);
  EXPECT_EQ(TextOf(rules.CashIn(recipient)), "Gold 10000 ");
}

TEST_F(LootRulesTest, BossesDropGearOrGemsAndSouls) {
  rules.SetLevel(10);
  config::Location location;
  location.bossSouls = 6;
  EXPECT_EQ(TextOf(rules.GetDungeonBossLoot(location, recipient, random)), "Gear 1 Souls 6 ");
  location.bossChests = {&GameTables().rewardChest.At("maze_gem_1")};
  EXPECT_EQ(TextOf(rules.GetDungeonBossLoot(location, recipient, random)), "Stack 3 Souls 6 ")
      << "the chest's 3 gems instead of gear";
  EXPECT_EQ(TextOf(rules.GetChestLoot(recipient)), "Gold 100 Gear 1 ")
      << "every chest is worth 100 gold, besides its gear";
}

TEST_F(LootRulesTest, TowerAndMazePayGoldAndTheirChests) {
  rules.SetLevel(10);
  const auto* gems = &GameTables().rewardChest.At("maze_gem_1");
  EXPECT_EQ(TextOf(rules.GetTowerLoot({.gold = 50, .rewardChests = {gems}}, recipient, random)), "Stack 3 Gold 50 ");
  config::MazeBossInfo boss;
  boss.gold = 50;
  boss.bossSouls = 6;
  boss.rewardChests = {gems};
  EXPECT_EQ(TextOf(rules.GetMazeBossLoot(boss, recipient, random)), "Stack 3 Souls 6 Gold 50 ");
}

TEST_F(LootRulesTest, EqualLootIsCombined) {
  // Merging keeps the order of first appearance. The second stack of souls tops up the first by
  // 4000 and stays in its own place with 3000.
  const Loot loot{model::GoldLoot(5),
                  model::GearLoot(std::make_shared<model::Gear>()),
                  model::GoldLoot(7),
                  model::CrystalLoot(2),
                  LootPiece::FromItem(Souls(6000)),
                  model::ScrollLoot(1),
                  LootPiece::FromItem(Souls(7000))};
  EXPECT_EQ(TextOf(model::CompactLoot(loot)), "Gold 12 Gear 1 Crystals 2 Souls 10000 Scroll 1 Souls 3000 ")
      << "a stack holds 10000 souls";
}
