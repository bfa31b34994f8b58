#include "game/model/tasks/DailyQuests.h"

#include <algorithm>

#include "engine/core/Enumeration.h"
#include "game/config/Tables.h"
#include "game/foundation/MD5.h"
#include "game/model/Context.h"
#include "game/model/account/Account.h"
#include "game/model/save/Save.h"
#include "game/model/tasks/TaskReward.h"

namespace model {

using config::DailyQuestRow;
using config::TaskIDs;

namespace {

constexpr engine::TimeSpan questDuration = std::chrono::hours(24);

// The deeds that count towards each quest. There is one more quest, CompleteNDailies: to complete some of these.
constexpr struct {
  Deed deed;
  TaskIDs id;
} questDeeds[] = {
    {Deed::EnterHall, TaskIDs::SignIn},
    {Deed::BeatDungeonBoss, TaskIDs::KillNBossesInTheDungeon},
    {Deed::ClearTowerFloor, TaskIDs::ClearTheFloorOfTheTowerNTimes},
    {Deed::BeatMazeBoss, TaskIDs::KillNBossesInTheMaze},
    {Deed::FightInArena, TaskIDs::ArenaFightNTimes},
    {Deed::Sharpen, TaskIDs::SharpenOutfitNTimes},
    {Deed::Craft, TaskIDs::CreateNItems},
    {Deed::Recycle, TaskIDs::RecycleNItems},
    {Deed::ImproveGem, TaskIDs::MakeAnAttemptToImproveTheStoneNTimes},
    {Deed::Buy, TaskIDs::PurchaseNItems},
    {Deed::RefreshMarket, TaskIDs::RefreshMarketNTimes},
    {Deed::WatchVideo, TaskIDs::WatchNAd},
};

}  // namespace

DailyQuests::DailyQuests(Account& account)
    : account(account),
      hero(account.SelectedHero()),
      timer(account.Timers.GetOrCreateTimer(foundation::CreateMD5("daily_quests_refresh_" + hero.Id))),
      deedConnection(hero.OnDeed.Connect([this](Deed deed, int amount) { HandleDeed(deed, amount); })) {}

DailyQuests::~DailyQuests() = default;

// The current quests

// Isn't saved, but follows from the timer.
engine::DayOfWeek DailyQuests::FirstDay() const {
  return (timer.EndTime() - questDuration).DayOfWeek();
}

// Returns null if this isn't one of the current quests.
const DailyQuestRow* DailyQuests::FindCurrent(TaskIDs id) const {
  const DailyQuestRow* row = hero.Context().tables.DailyQuests.Find(id);
  const char day = static_cast<char>('0' + static_cast<int>(FirstDay()));  // the table lists the days as digits
  return row && row->DayOfWeek.find(day) != std::string::npos ? row : nullptr;
}

engine::TimeSpan DailyQuests::LeftTime() const {
  return timer.LeftTime();
}

bool DailyQuests::HaveExpired() const {
  if (!timer.IsRunning() || timer.LeftTime() <= engine::TimeSpan(0)) return true;
  // More time left than there can be: the clock was ahead when the quests started. If it's only a little, the quests
  // may come from another computer of the player, whose clock is slightly different.
  constexpr engine::TimeSpan tolerance = std::chrono::hours(1);
  return timer.LeftTime() > questDuration + tolerance;
}

void DailyQuests::TryToUpdateDailyQuests() {
  if (!HaveExpired()) return;

  // The hero gets all rewards that are waiting. This isn't limited to the current quests: after a correction of the
  // clock, the timer ends on another day, and FindCurrent doesn't find the quests that the player has completed.
  const UncountedActions pause(account);
  for (const auto& [id, row] : hero.Context().tables.DailyQuests) ClaimReward(row);

  hero.Record().Progress.Daily.clear();
  timer.Start(questDuration);  // also marks the save as changed
}

// Display

std::vector<Task> DailyQuests::GetDailyQuests() const {
  std::vector<Task> quests;
  for (const auto& [id, row] : hero.Context().tables.DailyQuests)
    if (FindCurrent(id)) quests.push_back(Describe(row));
  return quests;
}

bool DailyQuests::HasAnyClaimTasks() const {
  for (const auto& [id, row] : hero.Context().tables.DailyQuests)
    if (FindCurrent(id) && Describe(row).Status == TaskStatus::Claim) return true;
  return false;
}

Task DailyQuests::Describe(const DailyQuestRow& row) const {
  Task quest{.TaskId = row.TaskId,
             .Title = row.TitleLocaleID,
             .Goal = row.N,
             .Completed = 0,
             .Conditions = row.N,
             .Status = TaskStatus::Go,
             .Reward = row.Reward,
             .RewardCount = row.RewardCount};
  const auto& saved = hero.Record().Progress.Daily;
  const auto progress = std::ranges::find(saved, static_cast<int>(row.TaskId), &save::Quest::ID);
  if (progress == saved.end()) return quest;

  quest.Completed = std::min(progress->Complete, row.N);
  const bool isClaimed = progress->Claimed > 0;  // stays so even if new tables have a higher goal
  if (isClaimed)
    quest.Status = TaskStatus::Done;
  else if (quest.Completed >= row.N)
    quest.Status = TaskStatus::Claim;
  return quest;
}

// Progress

save::Quest& DailyQuests::ProgressOf(TaskIDs id) {
  auto& saved = hero.Record().Progress.Daily;
  const auto found = std::ranges::find(saved, static_cast<int>(id), &save::Quest::ID);
  return found == saved.end() ? saved.emplace_back(save::Quest{.ID = static_cast<int>(id)}) : *found;
}

void DailyQuests::HandleDeed(Deed deed, int value) {
  // The value is how often the hero has done it. Only for bosses in dungeons, it is the number of the dungeon.
  const int count = deed == Deed::BeatDungeonBoss ? 1 : value;
  for (const auto& [questDeed, id] : questDeeds) {
    if (questDeed != deed) continue;
    const bool isCompleted = AddProgress(id, count);
    if (isCompleted) AddProgress(TaskIDs::CompleteNDailies, 1);
  }
}

// Returns whether this completes the quest.
bool DailyQuests::AddProgress(TaskIDs id, int count) {
  const DailyQuestRow* row = FindCurrent(id);
  if (!row || Describe(*row).Status != TaskStatus::Go) return false;

  save::Quest& progress = ProgressOf(id);
  progress.Complete = std::min(progress.Complete + count, row->N);
  const bool isCompleted = progress.Complete == row->N;
  if (isCompleted) hero.Context().analytics.ReportEvent("task_done", {{"task_type", engine::NameOf(id)}});
  hero.Context().MarkChanged();
  return isCompleted;
}

Loot DailyQuests::ClaimReward(TaskIDs id) {
  const DailyQuestRow* row = FindCurrent(id);
  return row ? ClaimReward(*row) : Loot{};
}

// Empty if there is nothing to claim.
Loot DailyQuests::ClaimReward(const DailyQuestRow& row) {
  if (Describe(row).Status != TaskStatus::Claim) return {};
  save::Quest& progress = ProgressOf(row.TaskId);
  progress.Claimed = progress.Complete;
  Loot won = GiveTaskReward(account, row.TaskId, row.Reward, row.RewardCount);
  hero.Context().analytics.ReportEvent("task_get_reward", {{"task_type", engine::NameOf(row.TaskId)}});
  hero.Context().MarkChanged();
  return won;
}

}  // namespace model
