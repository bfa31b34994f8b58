/*
 * These tests check what a hero earns while the player is away: gold, experience and gear, their
 * limits, and their doubling. The usual path is Play, which marks the time and takes a save, then
 * a step of context.now, Restart, which loads that save, and ApplyResult, which grants the
 * earnings. Tests without a restart call StartTimeAway instead. Whatever a test changes in the
 * account has to be done before Play if it is to survive Restart. Randomness, clock and tables
 * come from the shared context.
 */
#include "game/config/Locations.h"
#include "game/model/modes/OfflineMode.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "game/model/account/Account.h"
#include "game/model/items/ItemFactory.h"
#include "game/model/loot/LootRules.h"
#include "game/model/save/Save.h"
#include "tests/bots/Possessions.h"
#include "tests/support/GameTables.h"
#include "tests/support/TestContext.h"

using model::OfflineResult;
using Fate = model::LootPiece::Fates;
using Action = model::AutoOperationLootSetting::ActionType;
using namespace std::chrono_literals;

namespace {

constexpr model::LootRecipient recipient{{config::PlayerClass::Dwarf, config::PlayerSex::Male}, 10};

struct OfflineModeTest : testing::Test {
  OfflineModeTest() {
    model::Hero& hero = account->AddHero("dwarf_male", "Tester", {});
    hero.SetExperience(static_cast<int>(GameTables().levelingExperience.At(10)));
    hero.SetCurrentDungeon(DungeonOfLevel(10));
    account->SelectHero("dwarf_male");
    // The lambda reads isGoldOnly at each call, so a test can switch the flag after the mode was
    // built.
    offlineMode.emplace(*account, [this] { return isGoldOnly; });
    ApplyResult();  // until then, the player counts as away
  }

  // Finds the first dungeon whose level is at least the given one: with dungeons of levels 8, 9
  // and 11, asking for 10 would give index 2. Some dungeon must reach the level, as the search has
  // no other end.
  static int DungeonOfLevel(int level) {
    const auto& dungeons = GameTables().dungeons;
    int dungeon = 0;
    while (dungeons.At(dungeon).level < level) ++dungeon;
    return dungeon;
  }

  model::Hero& Hero() const { return account->SelectedHero(); }
  OfflineResult ApplyResult() { return offlineMode->ApplyOfflineResult(recipient); }

  void WearGearOfLevel(int level) {
    const model::ItemFactory items(GameTables());
    const model::Wearer wearer{Hero().playerClass, Hero().sex};
    for (const auto& [slot, cell] : Hero().equipment.Cells())
      Hero().equipment.PutOn(items.GetRandomGear(slot, config::RarityEnum::Common, level, wearer, context.random));
  }

  void Play() {
    // The time has to be updated before the save is taken, because the length of the absence is
    // later measured from the saved time.
    offlineMode->UpdateLastPlayed();
    saved = account->Write();
  }
  // Restarts the game with the last save.
  void Restart() {
    account = std::make_unique<model::Account>(context, saved);
    account->SelectHero("dwarf_male");
    // The mode was built on the account that has just been replaced, so it has to be rebuilt after
    // it. References to the former hero are invalid from here on as well; tests call Hero() again.
    offlineMode.emplace(*account, [this] { return isGoldOnly; });
  }

  TestContext context{GameTables()};
  bool isGoldOnly = false;
  // Declared after context, which it needs, and before offlineMode, which is thus destroyed first.
  std::unique_ptr<model::Account> account = std::make_unique<model::Account>(context);
  std::optional<model::OfflineMode> offlineMode;
  model::save::PlayerSave saved;
};

// Adds the gold earned directly and the price of each piece sold on the way. A result with 100
// gold and one piece sold for 15 gives 115, which is what the hero's purse must have gained.
int GoldOf(const OfflineResult& result) {
  int gold = result.gold;
  for (const model::LootPiece& piece : result.loot) gold += piece.soldFor;
  return gold;
}

}  // namespace

TEST_F(OfflineModeTest, OfflineProgressIsGrantedOnceEvenIfTheGameIsKilled) {
  Play();
  context.now = context.now + 2h;
  Restart();
  const int gold = Hero().Gold(), pieces = Hero().inventory.Count(), experience = Hero().Experience();
  // This result reaches the account in memory but not the variable saved, as if the game had been
  // killed right after granting it.
  const OfflineResult lost = ApplyResult();
  EXPECT_GT(lost.gold, 0);

  Restart();  // the result wasn't saved yet
  OfflineResult result = ApplyResult();
  // The second start loads the same save and so sees the same two hours, that is 120 minutes.
  EXPECT_EQ(result.absence.minutes, 2 * 60);
  EXPECT_EQ(result.kills, 2 * 60 * GameTables().offlineModeParameters.KillsPerMin);
  EXPECT_EQ(Hero().Gold(), gold + GoldOf(result));
  EXPECT_EQ(Hero().inventory.Count(), pieces + result.gear);
  EXPECT_EQ(Hero().Experience(), experience + result.experience);

  const OfflineResult single = result;
  // The result is changed in place and then covers both shares. The purse is therefore compared
  // with the whole of it, not with the addition alone.
  offlineMode->MultiplyOfflineResult(result, 2, recipient);  // the player has watched a video
  EXPECT_EQ(result.kills, 2 * single.kills);
  EXPECT_EQ(Hero().Gold(), gold + GoldOf(result)) << "the hero also gets what the video adds";

  // Now the granted result is part of the save. The clock hasn't moved since, so another start
  // must add nothing.
  saved = account->Write();
  const auto possessions = PossessionsOf(*account);
  Restart();
  ApplyResult();
  EXPECT_EQ(PossessionsOf(*account), possessions);
}

TEST_F(OfflineModeTest, DoublingIgnoresTheLevelThatTheNightBrought) {
  isGoldOnly = true;  // gear is worth something as well, but differs
  Play();
  context.now = context.now + 8h;
  Restart();
  OfflineResult result = ApplyResult();
  const int once = result.gold;
  // The hero gains a level between the grant and its doubling. If the second share were worked out
  // from the current level, it would differ from the first.
  Hero().SetExperience(static_cast<int>(GameTables().levelingExperience.At(Hero().Level() + 1)));
  offlineMode->MultiplyOfflineResult(result, 2, recipient);
  EXPECT_NEAR(result.gold, 2 * once, 1);
}

TEST_F(OfflineModeTest, DoublingAfterANewLevelOnlyDoublesWhatThePlayerWasShown) {
  Play();
  // Puts the hero 100 points below a level's threshold, so that the night itself brings the new
  // level, unlike in the test above, where it comes afterwards.
  Hero().SetExperience(static_cast<int>(GameTables().levelingExperience.At(Hero().Level() + 2)) - 100);
  // Play took its save before the experience was changed, so the save is taken again. The clock
  // hasn't moved, and the time last played still fits.
  saved = account->Write();
  context.now = context.now + 8h;
  Restart();
  OfflineResult result = ApplyResult();
  const int once = result.experience;
  offlineMode->MultiplyOfflineResult(result, 2, recipient);
  EXPECT_EQ(result.experience, 2 * once);
}

TEST_F(OfflineModeTest, OfflineProgressIsReportedSeparatelyFromLoot) {
  Play();
  context.now = context.now + 5h;
  Restart();
  std::set<std::string> reasons;
  const auto connection = context.analytics.onResource.Connect(
      [&](auto, int, const online::Reason& reason, auto&) { reasons.emplace(reason.name); });
  // Shows that something was granted and could have been reported; otherwise the check for "loot"
  // would prove nothing.
  EXPECT_GT(ApplyResult().experience, 0);
  EXPECT_FALSE(reasons.contains("loot"));
}

TEST_F(OfflineModeTest, OfflineTimeToleratesClockChanges) {
  // The order of the cases matters, as they share one clock: the fifth takes back the five years
  // that the fourth added, and the sixth goes on from there. Ten minutes are enough for a report,
  // and 480 minutes, or 8 hours, are the most that counts.
  const struct {
    const char* why;
    engine::TimeSpan passed;
    double minutes;
    bool isReported;
  } cases[] = {{"a short absence", 9min, 9, false},
               {"long enough for a report", 10min, 10, true},
               {"limited to one night", 10h, 480, true},
               {"a clock that is years ahead", 24h * 365 * 5, 480, true},
               {"the clock is corrected", -24h * 365 * 5, 0, false},
               {"time counts from there", 1h, 60, true}};
  for (const auto& [why, passed, minutes, isReported] : cases) {
    Play();
    context.now = context.now + passed;
    Restart();
    const int experience = Hero().Experience();
    EXPECT_EQ(offlineMode->WasLongAway(), isReported) << why;
    EXPECT_EQ(ApplyResult().absence.minutes, minutes) << why;
    EXPECT_GE(Hero().Experience(), experience) << why;
  }
}

TEST_F(OfflineModeTest, TimeInTheGameIsntCountedAsOffline) {
  for (const engine::TimeSpan passed : {engine::TimeSpan(1min), engine::TimeSpan(24h * 7), engine::TimeSpan(-24h)}) {
    // Neither Restart nor StartTimeAway follows, so the mode has to take the step of the clock for
    // time spent playing, even if it is a week or goes backwards.
    Play();
    context.now = context.now + passed;
    EXPECT_FALSE(offlineMode->WasLongAway());
    EXPECT_EQ(ApplyResult().absence.minutes, 0);
  }
}

TEST_F(OfflineModeTest, TimeAwayCountsEvenIfTheGameKeepsRunning) {
  Play();
  offlineMode->StartTimeAway();
  context.now = context.now + 1h;
  // An update during the absence must not move its start, or the hour would be lost.
  offlineMode->UpdateLastPlayed();
  EXPECT_EQ(ApplyResult().absence.minutes, 60);
}

TEST_F(OfflineModeTest, OfflineGearIsSoldOrRecycledAsConfigured) {
  // Each rarity gets another treatment so that one night shows them all. The settings, the
  // capacity and the gear are prepared before Play, because Restart loads what Play saved.
  account->autoOperationLootSetting.ChangeSetting(config::RarityEnum::Common, Action::Sell);
  account->autoOperationLootSetting.ChangeSetting(config::RarityEnum::Rare, Action::Recycle);
  constexpr Action unknown{9};  // from a damaged save; has the same effect as None
  account->autoOperationLootSetting.ChangeSetting(config::RarityEnum::Unique, unknown);
  // Leaves room for a single piece, so further gear that would be kept has to be sold as overflow.
  Hero().inventory.capacity = Hero().inventory.Count() + 1;
  WearGearOfLevel(30);  // better than all that the hero finds
  Play();
  context.now = context.now + 8h;
  Restart();
  const int gold = Hero().Gold(), actions = account->Write().actions;
  model::LootRecipient lucky = recipient;
  lucky.gearMultiplier = 20;  // enough gear to include every rarity
  const OfflineResult result = offlineMode->ApplyOfflineResult(lucky);
  EXPECT_EQ(Hero().inventory.FreeSpace(), 0);
  EXPECT_EQ(Hero().Gold(), gold + GoldOf(result));
  for (const Fate fate : {Fate::AutoSell, Fate::AutoRecycle, Fate::OverflowSell})
    EXPECT_GT(std::ranges::count(result.loot, fate, &model::LootPiece::fate), 0) << static_cast<int>(fate);
  EXPECT_GT(Hero().resources.Count(), 0) << "the materials of the recycled gear";
  EXPECT_EQ(account->Write().actions, actions) << "the player has done nothing";
}

TEST_F(OfflineModeTest, OfflineTimeRaisesTheHeroByAtMostOneLevel) {
  // One point short of level 11, so even a little experience brings a level, and the rest of the
  // night must not bring another.
  Hero().SetExperience(static_cast<int>(GameTables().levelingExperience.At(11)) - 1);
  Hero().SetCurrentDungeon(DungeonOfLevel(11));
  // The second night starts from whatever the first one left, which checks that the limit holds
  // for each absence anew.
  for (int night = 0; night < 2; ++night) {
    const int level = Hero().Level();
    offlineMode->StartTimeAway();
    context.now = context.now + 8h;
    ApplyResult();
    EXPECT_LE(Hero().Level(), level + 1);
  }
}

TEST_F(OfflineModeTest, EasierDungeonsGiveLessOfflineExperience) {
  // Sets the hero's level but leaves the dungeon at the one for level 10, so the argument decides
  // how far the hero is above it.
  const auto earned = [this](int heroLevel) {
    Hero().SetExperience(static_cast<int>(GameTables().levelingExperience.At(heroLevel)));
    Play();
    offlineMode->StartTimeAway();
    context.now = context.now + 1h;
    return static_cast<float>(ApplyResult().experience);
  };
  const auto promised = [this] { return model::ExperiencePerMinute(Hero()) * 60; };  // in the dungeon
  const double all = promised();
  EXPECT_NEAR(earned(10), all, 1);
  // Two levels above the dungeon leave 0.8 * 0.8 = 0.64 of the full experience.
  EXPECT_NEAR(earned(12), all * 0.8f * 0.8f, 1) << "each level costs a fifth";
  EXPECT_NEAR(promised(), all * 0.8f * 0.8f, 1);
  // Thirty levels above, a fifth off for each would leave about 0.1 percent, so the lower limit of
  // 5 percent applies.
  EXPECT_NEAR(earned(40), all * 0.05f, 1) << "the minimum";
}

// Heroes of the highest level can't keep up with the last dungeons, and earn more there.
TEST_F(OfflineModeTest, LastDungeonsCostHeroesOfTheHighestLevelNoEarnings) {
  const int highest = GameTables().levels.highest;
  Hero().SetExperience(static_cast<int>(GameTables().levelingExperience.At(highest)));
  Hero().SetCurrentDungeon(DungeonOfLevel(highest));
  const double before = model::ExperiencePerMinute(Hero());
  // Needs a dungeon ten levels above the highest hero level in the tables. The hero stays the
  // same, so the dungeon alone accounts for the gain.
  Hero().SetCurrentDungeon(DungeonOfLevel(highest + 10));
  EXPECT_GT(model::ExperiencePerMinute(Hero()), 2 * before);
}

TEST_F(OfflineModeTest, HourAwayBringsThePromisedExperience) {
  // Asked before the hour is granted, because the experience gained could change the hero and with
  // it the promise. The tolerance of 2 allows for rounding.
  const double promised = offlineMode->ExperiencePerHour(recipient);
  Play();
  context.now = context.now + 1h;
  Restart();
  EXPECT_NEAR(ApplyResult().experience, promised, 2);
}

TEST_F(OfflineModeTest, OnlyGoldIsEarnedOfflineBeforeTheLootLesson) {
  isGoldOnly = true;
  EXPECT_EQ(offlineMode->ExperiencePerHour(recipient), 0);
  Play();
  context.now = context.now + 8h;
  Restart();
  const int pieces = Hero().inventory.Count(), experience = Hero().Experience();
  EXPECT_GT(ApplyResult().gold, 0);
  EXPECT_EQ(Hero().inventory.Count(), pieces);
  EXPECT_EQ(Hero().Experience(), experience);
}

TEST_F(OfflineModeTest, NightBringsTheSameAmountOfGearAtEveryLevel) {
  // With this much room, a full bag can't influence the number of pieces.
  Hero().inventory.capacity = 1000;
  for (int level = 10; level <= 50; level += 5) {
    Hero().SetExperience(static_cast<int>(GameTables().levelingExperience.At(level)));
    Hero().SetCurrentDungeon(DungeonOfLevel(level));
    offlineMode->StartTimeAway();
    context.now = context.now + 8h;
    // Three to five pieces a night are accepted at each level tried, as the amount is partly
    // random.
    EXPECT_NEAR(ApplyResult().gear, 4, 1) << level;
  }
}
