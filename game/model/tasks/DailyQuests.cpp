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
      timer(account.timers.GetOrCreateTimer(foundation::CreateMD5("daily_quests_refresh_" + hero.id))),
      deedConnection(hero.onDeed.Connect([this](Deed deed, int amount) { HandleDeed(deed, amount); })) {}

DailyQuests::~DailyQuests() = default;

// The current quests

// Isn't saved, but follows from the timer.
engine::DayOfWeek DailyQuests::FirstDay() const {
  return (timer.EndTime() - questDuration).DayOfWeek();
}

// Returns null if this isn't one of the current quests.
const DailyQuestRow* DailyQuests::FindCurrent(TaskIDs id) const {
  const DailyQuestRow* row = hero.Context().tables.dailyQuests.Find(id);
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
  for (const auto& [id, row] : hero.Context().tables.dailyQuests) ClaimReward(row);

  hero.Record().progress.daily.clear();
  timer.Start(questDuration);  // also marks the save as changed
}

// Display

std::vector<Task> DailyQuests::GetDailyQuests() const {
  std::vector<Task> quests;
  for (const auto& [id, row] : hero.Context().tables.dailyQuests)
    if (FindCurrent(id)) quests.push_back(Describe(row));
  return quests;
}

bool DailyQuests::HasAnyClaimTasks() const {
  for (const auto& [id, row] : hero.Context().tables.dailyQuests)
    if (FindCurrent(id) && Describe(row).status == TaskStatus::Claim) return true;
  return false;
}

Task DailyQuests::Describe(const DailyQuestRow& row) const {
  Task quest{.taskId = row.TaskId,
             .title = row.TitleLocaleID,
             .goal = row.N,
             .completed = 0,
             .conditions = row.N,
             .status = TaskStatus::Go,
             .reward = row.Reward,
             .rewardCount = row.RewardCount};
  const auto& saved = hero.Record().progress.daily;
  const auto progress = std::ranges::find(saved, static_cast<int>(row.TaskId), &save::Quest::id);
  if (progress == saved.end()) return quest;

  quest.completed = std::min(progress->complete, row.N);
  const bool isClaimed = progress->claimed > 0;  // stays so even if new tables have a higher goal
  if (isClaimed)
    quest.status = TaskStatus::Done;
  else if (quest.completed >= row.N)
    quest.status = TaskStatus::Claim;
  return quest;
}

// Progress

save::Quest& DailyQuests::ProgressOf(TaskIDs id) {
  auto& saved = hero.Record().progress.daily;
  const auto found = std::ranges::find(saved, static_cast<int>(id), &save::Quest::id);
  return found == saved.end() ? saved.emplace_back(save::Quest{.id = static_cast<int>(id)}) : *found;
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
  if (!row || Describe(*row).status != TaskStatus::Go) return false;

  save::Quest& progress = ProgressOf(id);
  progress.complete = std::min(progress.complete + count, row->N);
  const bool isCompleted = progress.complete == row->N;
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
  if (Describe(row).status != TaskStatus::Claim) return {};
  save::Quest& progress = ProgressOf(row.TaskId);
  progress.claimed = progress.complete;
  Loot won = GiveTaskReward(account, row.TaskId, row.Reward, row.RewardCount);
  hero.Context().analytics.ReportEvent("task_get_reward", {{"task_type", engine::NameOf(row.TaskId)}});
  hero.Context().MarkChanged();
  return won;
}

}  // namespace model
