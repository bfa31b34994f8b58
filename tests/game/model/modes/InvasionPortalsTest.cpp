/*
 * These tests run the portal mode's daily round of bosses against the game tables, a clock that
 * can be set and one selected hero. A test calls PrepareFight, reports the outcome with
 * OnBossDefeated or OnHeroDefeated, and then checks the bosses or takes the reward. Progress lives
 * in the hero's record inside the account, so a second InvasionPortals built on the same account
 * stands for a restarted game. Days pass by moving context.now, and the mode reacts when
 * CheckForNewDay is called or a new object is built.
 */
#include "game/config/Locations.h"
#include "game/model/modes/InvasionPortals.h"

#include "game/model/account/Account.h"
#include "game/model/items/ItemFactory.h"
#include "game/model/save/Save.h"
#include "tests/support/GameTables.h"
#include "tests/support/TestContext.h"

using enum model::InvasionPortalsBossInfo::BossStatus;

namespace {

constexpr model::LootRecipient recipient{{config::PlayerClass::Dwarf, config::PlayerSex::Male}, 30};

struct InvasionPortalsTest : testing::Test {
  InvasionPortalsTest() {
    loot.SetLevel(30);
    account.AddHero("dwarf_male", "Tester", {});
    account.SelectHero("dwarf_male");
  }

  // Must stay the first member, since loot and account are built from it and members are
  // constructed in the order of their declaration.
  TestContext context{GameTables()};
  model::LootRules loot{GameTables(), context.random};
  model::Account account{context};
};

}  // namespace

TEST_F(InvasionPortalsTest, RestartRepeatsNeitherAFightNorAReward) {
  model::InvasionPortals portals(account, loot);
  portals.OnBossDefeated(*portals.PrepareFight(0), recipient);
  portals.TakeReward(0);
  // The fight against boss 1 is begun but gets no outcome, so the restart has to treat it as lost:
  // the boss counts as Escaped and can't be tried again for free.
  portals.PrepareFight(1);
  model::InvasionPortals restarted(account, loot);
  EXPECT_TRUE(restarted.TakeReward(0).empty());
  EXPECT_EQ(restarted.Bosses()[1].status, Escaped);
}

TEST_F(InvasionPortalsTest, NextBossIsUnlockedWhenOneEscapes) {
  model::InvasionPortals portals(account, loot);
  portals.OnHeroDefeated(*portals.PrepareFight(0));
  EXPECT_EQ(portals.Bosses()[0].status, Escaped);
  EXPECT_EQ(portals.Bosses()[1].status, Available);
  EXPECT_EQ(portals.Bosses()[2].status, Locked);
}

TEST_F(InvasionPortalsTest, BossThatWasBroughtBackUnlocksNoOther) {
  model::InvasionPortals portals(account, loot);
  portals.OnHeroDefeated(*portals.PrepareFight(0));
  // Losing to boss 0 has already unlocked boss 1. The victory over the returned boss 0 must not
  // count as a second step, or boss 2 would open as well.
  portals.BringBack(0);
  portals.OnBossDefeated(*portals.PrepareFight(0), recipient);
  EXPECT_EQ(portals.Bosses()[1].status, Available);
  EXPECT_EQ(portals.Bosses()[2].status, Locked);
}

TEST_F(InvasionPortalsTest, UnclaimedRewardsSurviveMidnight) {
  model::InvasionPortals portals(account, loot);

  portals.OnBossDefeated(*portals.PrepareFight(0), recipient);
  context.now = context.now + std::chrono::days(1);
  portals.CheckForNewDay();
  // The day has changed, but a waiting reward holds the new bosses back. No time is left to wait
  // for, because taking the reward is all that is needed.
  EXPECT_EQ(portals.LeftTime(), engine::TimeSpan()) << "new bosses come as soon as the reward is taken";
  EXPECT_FALSE(portals.TakeReward(0).empty());
  portals.CheckForNewDay();
  EXPECT_EQ(portals.Bosses()[0].status, Available) << "taking the reward starts the new day";

  portals.OnBossDefeated(*portals.PrepareFight(0), recipient);
  // Both values are read after the first reward was taken, so the later sums contain just the
  // payouts made by new objects.
  const int crystals = account.Crystals(), actions = account.Write().actions;
  const int reward = GameTables().invasionPortalsRewards.At("First").crystals;  // for the first victory of a day
  context.now = context.now + std::chrono::days(1);
  const model::InvasionPortals tomorrow(account, loot);
  EXPECT_EQ(account.Crystals(), crystals + reward) << "a new session pays out the waiting reward";
  EXPECT_EQ(account.Write().actions, actions) << "the player has done nothing";

  model::InvasionPortals last(account, loot);
  last.OnBossDefeated(*last.PrepareFight(0), recipient);
  // The clock stands still here, so the unknown boss id alone makes the saved round unusable.
  // Together with the payout to the object before, that makes two rewards since crystals was read.
  account.SelectedHero().Record().progress.invasionPortals->bosses[1].id = "of_earlier_tables";
  const model::InvasionPortals others(account, loot);
  EXPECT_EQ(account.Crystals(), crystals + 2 * reward) << "changed tables pay out the waiting reward, too";
}

// A wrong digit in the save can turn one item into another. If the reward can't be paid, the game never starts again.
TEST_F(InvasionPortalsTest, SavedRewardMayBeAnyItem) {
  model::InvasionPortals portals(account, loot);
  portals.OnBossDefeated(*portals.PrepareFight(0), recipient);
  model::Hero& hero = account.SelectedHero();
  // Replaces the reward that was won by two tokens of the default type, which an ordinary victory
  // need not bring.
  hero.Record().progress.invasionPortals->bosses[0].reward = {model::save::Token{.stack = 2}};
  const auto tokens = [&] { return hero.consumables.Peek(model::Token(config::TokenTypesEnum{})); };
  const int before = tokens();
  // A fresh object is needed so that the reward comes from the altered record.
  model::InvasionPortals(account, loot).TakeReward(0);
  EXPECT_EQ(tokens(), before + 2);
}

TEST_F(InvasionPortalsTest, UnclaimedGearIsKeptEvenIfTheBagIsFull) {
  model::Hero& hero = account.SelectedHero();
  const model::ItemFactory items(GameTables());
  while (!hero.inventory.IsFull()) {
    const auto ring = items.GetRandomGear(config::GearTypeEnum::Ring, config::RarityEnum::Common, 1, recipient.wearer,
                                          context.random);
    hero.Gain(ring, "test");
  }
  // The baseline is taken with a full bag, so each further piece exceeds the capacity.
  const auto full = std::ranges::distance(hero.inventory.Gears());

  model::InvasionPortals portals(account, loot);
  portals.OnBossDefeated(*portals.PrepareFight(0), recipient);
  const model::Loot& reward = portals.Bosses()[0].reward;
  const auto gear = std::ranges::count(reward, model::LootPiece::Kinds::Gear, &model::LootPiece::kind);
  // Without gear in the reward, the last comparison would hold even if the payout dropped
  // everything.
  ASSERT_GT(gear, 0);

  context.now = context.now + std::chrono::days(1);
  const model::InvasionPortals tomorrow(account, loot);
  EXPECT_EQ(std::ranges::distance(hero.inventory.Gears()), full + gear);
}
