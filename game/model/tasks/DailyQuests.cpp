#include "game/model/tasks/DailyQuests.h"

#include <algorithm>

#include "engine/core/Enumeration.h"
#include "game/foundation/Texts.h"
#include "game/model/Context.h"
#include "game/model/account/Player.h"
#include "game/model/save/Save.h"
#include "game/model/tasks/TaskReward.h"

namespace model {

using config::DailyQuestMap;
using config::TaskIDs;

namespace {

constexpr engine::TimeSpan questDuration = std::chrono::hours(24);

// `countsOnce`: the deed counts once, as its value is the number of a dungeon.
struct QuestDeed {
  Deed deed;
  TaskIDs kind;
  bool countsOnce = false;
};
constexpr QuestDeed questDeeds[] = {
    {Deed::EnterHall, TaskIDs::SignIn},
    {Deed::BeatDungeonBoss, TaskIDs::KillNBossesInTheDungeon, true},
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

// A claimed quest stays done, even if new tables change its goal.
TaskStatus StatusOf(const Task& quest, int claimed) {
  if (claimed > 0) return TaskStatus::Done;
  return quest.Completed < quest.Conditions ? TaskStatus::Go : TaskStatus::Claim;
}

}  // namespace

DailyQuests::DailyQuests(Player& account)
    : account(account),
      hero(account.GetSelectedCharacter()),
      timer(account.Timers.GetOrCreateTimer(foundation::CreateMD5("daily_quests_refresh_" + hero.Id))),
      deedConnection(hero.OnDeed.Connect([this](Deed deed, int amount) { HandleDeed(deed, amount); })) {}

DailyQuests::~DailyQuests() = default;

// If the clock was far ahead when the quests started, they are replaced. A small difference is normal: the hero may
// have come from another computer.
bool DailyQuests::HaveExpired() const {
  constexpr engine::TimeSpan tolerance = std::chrono::hours(1);
  return !timer.IsRunning() || timer.LeftTime() <= engine::TimeSpan(0) || timer.LeftTime() > questDuration + tolerance;
}

engine::TimeSpan DailyQuests::LeftTime() const {
  return timer.LeftTime();
}

// Pays out rewards that weren't claimed in time. Goes by the saved progress alone: if the clock was wrong, so is Day().
void DailyQuests::TryToUpdateDailyQuests() {
  if (!HaveExpired()) return;
  const ActionPause pause(account);
  for (const auto& [kind, row] : hero.Context().stuff.DailyQuestMaps) Pay(row);
  hero.Record().Progress.Daily.clear();
  timer.Start(questDuration);
  NotifyChanged();
}

void DailyQuests::NotifyChanged() {
  hero.Context().MarkChanged();
  OnChanged.RaiseSafely();
}

// Today's quests

engine::DayOfWeek DailyQuests::Day() const {
  return (timer.EndTime() - questDuration).DayOfWeek();
}

std::vector<Task> DailyQuests::GetDailyQuests() const {
  std::vector<Task> quests;
  for (const auto& [kind, row] : hero.Context().stuff.DailyQuestMaps)
    if (FindToday(kind)) quests.push_back(Describe(row));
  return quests;
}

const DailyQuestMap* DailyQuests::FindToday(TaskIDs kind) const {
  const DailyQuestMap* row = hero.Context().stuff.DailyQuestMaps.Find(kind);
  const char today = static_cast<char>('0' + static_cast<int>(Day()));
  return row && row->DayOfWeek.find(today) != std::string::npos ? row : nullptr;
}

Task DailyQuests::Describe(const DailyQuestMap& row) const {
  Task quest{.TaskId = row.TaskId,
             .Title = row.TitleLocaleID,
             .Goal = row.N,
             .Conditions = row.N,
             .Reward = row.Reward,
             .RewardCount = row.RewardCount};
  const auto& saved = hero.Record().Progress.Daily;
  const auto found = std::ranges::find(saved, static_cast<int>(row.TaskId), &save::Quest::ID);
  if (found == saved.end()) return quest;
  quest.Completed = std::min(found->Complete, row.N);
  quest.Status = StatusOf(quest, found->Claimed);
  return quest;
}

bool DailyQuests::HasAnyClaimTasks() const {
  for (const auto& [kind, row] : hero.Context().stuff.DailyQuestMaps)
    if (FindToday(kind) && Describe(row).Status == TaskStatus::Claim) return true;
  return false;
}

// Progress

save::Quest& DailyQuests::ProgressOf(TaskIDs kind) {
  auto& saved = hero.Record().Progress.Daily;
  const auto found = std::ranges::find(saved, static_cast<int>(kind), &save::Quest::ID);
  return found == saved.end() ? saved.emplace_back(save::Quest{.ID = static_cast<int>(kind)}) : *found;
}

void DailyQuests::HandleDeed(Deed deed, int amount) {
  for (const QuestDeed& questDeed : questDeeds)
    if (questDeed.deed == deed) CompleteConditionOfTask(questDeed.kind, questDeed.countsOnce ? 1 : amount);
}

// Every completed quest also counts towards the one that asks for completed quests.
void DailyQuests::CompleteConditionOfTask(TaskIDs kind, int count) {
  const DailyQuestMap* row = FindToday(kind);
  if (!row || Describe(*row).Status != TaskStatus::Go) return;
  save::Quest& progress = ProgressOf(kind);
  progress.Complete = std::min(progress.Complete + count, row->N);
  if (progress.Complete == row->N) {
    hero.Context().analytics.ReportEvent("task_done", {{"task_type", engine::NameOf(kind)}});
    if (kind != TaskIDs::CompleteNDailies) CompleteConditionOfTask(TaskIDs::CompleteNDailies, 1);
  }
  NotifyChanged();
}

Loot DailyQuests::GetReward(TaskIDs kind) {
  const DailyQuestMap* row = FindToday(kind);
  return row ? Pay(*row) : Loot{};
}

Loot DailyQuests::Pay(const DailyQuestMap& row) {
  if (Describe(row).Status != TaskStatus::Claim) return {};
  save::Quest& progress = ProgressOf(row.TaskId);
  progress.Claimed = progress.Complete;
  Loot won = RewardThePlayer(account, row.TaskId, row.Reward, row.RewardCount);
  hero.Context().analytics.ReportEvent("task_get_reward", {{"task_type", engine::NameOf(row.TaskId)}});
  NotifyChanged();
  return won;
}

}  // namespace model
