/*
 * These tests cover the two kinds of tasks, daily quests and achievements. A test reports deeds to
 * the hero, then reads the tasks' status and claims rewards: Go means unfinished, Claim means a
 * reward is waiting, Done means it was taken. Both kinds keep their progress in the hero's record,
 * so rebuilding the two objects stands for a restart. The day changes by moving context.now and
 * calling TryToUpdateDailyQuests, which Restart does as well.
 */
#include <gmock/gmock.h>

#include "game/config/TaskRecords.h"
#include "game/model/account/Account.h"
#include "game/model/save/Save.h"
#include "game/model/tasks/Achievements.h"
#include "game/model/tasks/DailyQuests.h"
#include "tests/bots/Possessions.h"
#include "tests/support/GameTables.h"
#include "tests/support/TestContext.h"

using config::TaskIDs;
using model::Deed;
using model::TaskStatus;
using namespace std::chrono_literals;

namespace {

struct TasksTest : testing::Test {
  TasksTest() {
    // The hero must be selected before the two task objects are built on the account.
    account.SelectHero("dwarf_male");
    quests.emplace(account);
    achievements.emplace(account);
    quests->TryToUpdateDailyQuests();
  }

  // As if the game had been restarted.
  void Restart() {
    // Account and hero stay as they are, so the reference to the hero remains valid, and progress
    // has to be found in the hero's record.
    quests.emplace(account);
    achievements.emplace(account);
    quests->TryToUpdateDailyQuests();
  }

  // Answers a default task if the kind isn't in the list. IsOffered relies on this: such a task
  // has no conditions, while an offered one has at least one.
  static model::Task Find(const std::vector<model::Task>& tasks, TaskIDs kind) {
    const auto found = std::ranges::find(tasks, kind, &model::Task::taskId);
    return found == tasks.end() ? model::Task{} : *found;
  }
  model::Task Quest(TaskIDs kind) const { return Find(quests->GetDailyQuests(), kind); }
  model::Task Achievement(TaskIDs kind) const { return Find(achievements->GetAchievements(), kind); }
  bool IsOffered(TaskIDs kind) const { return Quest(kind).conditions > 0; }
  static int RewardOf(TaskIDs quest) { return GameTables().dailyQuests.At(quest).RewardCount; }

  TestContext context{GameTables()};  // a Friday
  model::Account account{context};
  // This initializer also adds the hero to the account, so it has to come after account and before
  // the constructor's body selects the hero.
  model::Hero& hero = account.AddHero("dwarf_male", "Tester", {});
  std::optional<model::DailyQuests> quests;
  std::optional<model::Achievements> achievements;
};

}  // namespace

TEST_F(TasksTest, CompletedQuestIsRewardedOnce) {
  hero.ReportDeed(Deed::Recycle, 9);
  EXPECT_EQ(Quest(TaskIDs::RecycleNItems).status, TaskStatus::Go);
  EXPECT_THAT(quests->ClaimReward(TaskIDs::RecycleNItems), testing::IsEmpty());
  // Makes 14 in all, but the quest takes 10 and shows no more than that.
  hero.ReportDeed(Deed::Recycle, 5);
  EXPECT_EQ(Quest(TaskIDs::RecycleNItems).completed, 10);
  EXPECT_TRUE(quests->HasAnyClaimTasks());

  EXPECT_EQ(quests->ClaimReward(TaskIDs::RecycleNItems).size(), 1u);
  EXPECT_EQ(quests->ClaimReward(TaskIDs::RecycleNItems).size(), 0u);
  Restart();
  // More deeds on the same day must not reopen a claimed quest, not even after a restart. The
  // possessions then hold one reward, not two.
  hero.ReportDeed(Deed::Recycle, 10);
  EXPECT_EQ(Quest(TaskIDs::RecycleNItems).status, TaskStatus::Done);
  EXPECT_EQ(PossessionsOf(account).at("resources_common_soul"), RewardOf(TaskIDs::RecycleNItems));
}

TEST_F(TasksTest, QuestStaysClaimedIfTheTablesAskForLess) {
  const int kind = static_cast<int>(TaskIDs::RecycleNItems);
  // The record says that a larger amount was both reached and claimed. With the goal now at 10,
  // the quest must count as Done and not offer its reward again.
  hero.Record().progress.daily = {{.id = kind, .complete = 20, .claimed = 20}};  // it now takes 10
  EXPECT_EQ(Quest(TaskIDs::RecycleNItems).status, TaskStatus::Done);
  EXPECT_THAT(quests->ClaimReward(TaskIDs::RecycleNItems), testing::IsEmpty());
}

TEST_F(TasksTest, FinishedQuestsCountTowardsTheFinalQuest) {
  hero.ReportDeed(Deed::BeatDungeonBoss, 7);  // the boss of dungeon 7
  EXPECT_EQ(Quest(TaskIDs::KillNBossesInTheDungeon).completed, 1) << "any dungeon counts";
  hero.ReportDeed(Deed::EnterHall);
  hero.ReportDeed(Deed::Sharpen);
  hero.ReportDeed(Deed::RefreshMarket);
  // No reward has been claimed so far, so finishing a quest is enough for the final one. The tower
  // floors then bring the last quest it needs.
  EXPECT_EQ(Quest(TaskIDs::CompleteNDailies).completed, 3);
  hero.ReportDeed(Deed::ClearTowerFloor, 3);  // three floors
  EXPECT_EQ(Quest(TaskIDs::CompleteNDailies).status, TaskStatus::Claim);
}

TEST_F(TasksTest, NewQuestsComeDailyDespiteClockChanges) {
  EXPECT_TRUE(IsOffered(TaskIDs::SharpenOutfitNTimes)) << "offered on Fridays";
  EXPECT_FALSE(IsOffered(TaskIDs::CreateNItems));
  hero.ReportDeed(Deed::Sharpen);
  context.now = context.now + 23h;
  Restart();
  EXPECT_EQ(Quest(TaskIDs::SharpenOutfitNTimes).status, TaskStatus::Claim) << "still Friday's quests";
  // 25 hours have passed in all, so the quests of the next day replace the old ones.
  context.now = context.now + 2h;
  Restart();
  EXPECT_FALSE(IsOffered(TaskIDs::SharpenOutfitNTimes));
  EXPECT_TRUE(IsOffered(TaskIDs::CreateNItems)) << "offered on Saturdays";
  // Nobody called ClaimReward; the change of day itself pays what was finished.
  EXPECT_EQ(PossessionsOf(account)["resources_common_soul"], RewardOf(TaskIDs::SharpenOutfitNTimes))
      << "Friday's finished quest is paid out";

  hero.ReportDeed(Deed::EnterHall);
  hero.ReportDeed(Deed::Craft);
  // Going back a few minutes must keep today's quests, or finished ones would be replaced and
  // could be done twice.
  context.now = context.now - 5min;
  quests->TryToUpdateDailyQuests();
  EXPECT_EQ(Quest(TaskIDs::SignIn).status, TaskStatus::Claim) << "another computer's clock may be a little behind";
  context.now = context.now - 24h * 31;
  // Has to run before the update, which would otherwise still wait for a timer with a month left.
  account.timers.Service();  // as in each frame; ends timers that have too much time left
  quests->TryToUpdateDailyQuests();
  EXPECT_EQ(account.Crystals(), RewardOf(TaskIDs::SignIn) + RewardOf(TaskIDs::CreateNItems))
      << "Saturday's finished quests are paid out";
  EXPECT_EQ(Quest(TaskIDs::SignIn).status, TaskStatus::Go) << "a wrong clock must not block quests for a month";
}

TEST_F(TasksTest, ClockThatWasDaysAheadDoesntDelayNewQuests) {
  context.now = context.now + 72h;
  Restart();
  hero.ReportDeed(Deed::EnterHall);
  // Returns to the day on which the fixture began. The sign-in done on the later day must not
  // carry over, so fresh quests have to be there.
  context.now = context.now - 72h;
  Restart();
  EXPECT_EQ(Quest(TaskIDs::SignIn).status, TaskStatus::Go);
}

TEST_F(TasksTest, AchievementIsRewardedForEachLevel) {
  hero.ReportDeed(Deed::BeatDungeonBoss, 7);  // the boss of dungeon 7
  EXPECT_EQ(Achievement(TaskIDs::KillingNewBossInDungeon).completed, 2) << "the levels for dungeons 1 and 3";
  // One call pays one level. Two levels are waiting, so two calls bring a reward and the third
  // brings none.
  EXPECT_EQ(achievements->ClaimReward(TaskIDs::KillingNewBossInDungeon).size(), 1u);
  EXPECT_EQ(Achievement(TaskIDs::KillingNewBossInDungeon).status, TaskStatus::Claim);
  EXPECT_EQ(achievements->ClaimReward(TaskIDs::KillingNewBossInDungeon).size(), 1u);
  EXPECT_EQ(achievements->ClaimReward(TaskIDs::KillingNewBossInDungeon).size(), 0u);
  EXPECT_EQ(Achievement(TaskIDs::KillingNewBossInDungeon).goal, 8) << "the next level is for dungeon 8";
  EXPECT_EQ(account.Crystals(), 10) << "5 crystals for each of the two levels";
}

TEST_F(TasksTest, AchievementIsDoneAfterItsLastLevel) {
  hero.ReportDeed(Deed::ClearTowerFloor);
  achievements->ClaimReward(TaskIDs::UsingNewContentFirstTowerFloor);
  // The achievement has a single level, so doing the deed again after the claim changes nothing.
  hero.ReportDeed(Deed::ClearTowerFloor);
  EXPECT_EQ(Achievement(TaskIDs::UsingNewContentFirstTowerFloor).status, TaskStatus::Done);
  EXPECT_FALSE(achievements->HasAnyClaimTasks());
}

TEST_F(TasksTest, SomeAchievementLevelsCountOnlyAfterThePreviousOne) {
  hero.ReportDeed(Deed::StartGame);
  // The second start comes before the first level was claimed and isn't remembered: after the
  // claim the count is still 1, until the game is started once more.
  hero.ReportDeed(Deed::StartGame);
  EXPECT_EQ(Achievement(TaskIDs::StartingBonus).completed, 1);
  achievements->ClaimReward(TaskIDs::StartingBonus);
  hero.ReportDeed(Deed::EnterHall);
  EXPECT_EQ(Achievement(TaskIDs::StartingBonus).completed, 1);
  hero.ReportDeed(Deed::StartGame);
  EXPECT_EQ(Achievement(TaskIDs::StartingBonus).completed, 2);

  // Sharpness 2 in every slot would satisfy two levels at once, but each Deed::Sharpen may
  // complete just one. After the first claim, the second level therefore waits for another
  // sharpening.
  for (const auto& [type, slot] : hero.equipment.Cells()) hero.equipment.At(type).sharpness.SetValue(2);
  hero.ReportDeed(Deed::Sharpen);
  achievements->ClaimReward(TaskIDs::SharpenAllEquipmentForNLevels);
  EXPECT_EQ(Achievement(TaskIDs::SharpenAllEquipmentForNLevels).status, TaskStatus::Go)
      << "each sharpening completes one level at most";
  hero.ReportDeed(Deed::Sharpen);
  EXPECT_EQ(Achievement(TaskIDs::SharpenAllEquipmentForNLevels).status, TaskStatus::Claim);
}

TEST_F(TasksTest, MissingADayKeepsStreakRewardsAlreadyEarned) {
  const auto comeBackAfter = [this](int days) {
    context.now = context.now + 24h * days;
    hero.ServiceDailyEntryCounter();
  };
  // Day 0 and the two days after it make a streak of three.
  for (const int days : {0, 1, 1}) comeBackAfter(days);
  hero.ReportDeed(Deed::EnterHall);  // only then does the streak count
  // Five days later the streak is broken, but the levels for 2 and 3 days were already reached and
  // stay claimable, one after the other.
  comeBackAfter(5);
  for (const int days : {2, 3}) {
    const model::Task waiting = Achievement(TaskIDs::DailyEntryNConsecutiveDays);
    EXPECT_EQ(waiting.status, TaskStatus::Claim);
    EXPECT_EQ(waiting.completed, days);
    achievements->ClaimReward(TaskIDs::DailyEntryNConsecutiveDays);
  }
  EXPECT_EQ(Achievement(TaskIDs::DailyEntryNConsecutiveDays).completed, 1)
      << "of 5 days, because the streak has started again";
}

TEST_F(TasksTest, LevelAchievementFollowsTheHerosLevel) {
  hero.SetExperience(static_cast<int>(GameTables().levelingExperience.At(12)));
  EXPECT_EQ(Achievement(TaskIDs::LevelUp).completed, 2) << "the levels for heroes of level 5 and 10";
}

// The game server compares saves to find out whether somebody has played.
TEST_F(TasksTest, LookingAtAchievementsLeavesTheSaveAsItIs) {
  // The tasks returned below are ignored on purpose; what counts is that listing achievements
  // without progress adds no entries for them to the record.
  const size_t started = hero.Record().progress.achievements.size();
  achievements->GetAchievements();
  EXPECT_EQ(hero.Record().progress.achievements.size(), started);
}

TEST_F(TasksTest, DamagedAchievementStartsAgain) {
  // The smallest int is no possible number of paid levels and would overflow in a subtraction. The
  // entry has to be treated as if nothing had been reached.
  hero.Record().progress.achievements = {{.id = static_cast<int>(TaskIDs::LevelUp), .paid = INT_MIN}};
  Restart();
  EXPECT_EQ(Achievement(TaskIDs::LevelUp).status, TaskStatus::Go);
}

TEST_F(TasksTest, AchievementLevelsMissingInTheTablesCantBeClaimed) {
  hero.Record().progress.achievements = {
      {.id = static_cast<int>(TaskIDs::UsingNewContentFirstTowerFloor), .paid = 1, .unclaimed = 2},
      {.id = static_cast<int>(TaskIDs::PurchaseOfCurrency), .unclaimed = 1}};  // has no levels at all
  // Lets the task objects start from the altered record. The first entry claims two levels beyond
  // the only one there is, so nothing may be offered or paid.
  Restart();
  EXPECT_FALSE(achievements->HasAnyClaimTasks());
  EXPECT_THAT(achievements->ClaimReward(TaskIDs::UsingNewContentFirstTowerFloor), testing::IsEmpty());
}
