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

constexpr engine::TimeSpan lasting = std::chrono::hours(24);

// `isOne`: the deed counts once, as its value is the number of a dungeon.
struct Counted {
  Deed deed;
  TaskIDs kind;
  bool isOne = false;
};
constexpr Counted counted[] = {
    {Deed::EnterHall, TaskIDs::SignIn},
    {Deed::BeatKing, TaskIDs::KillNBossesInTheDungeon, true},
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

TaskStatus StatusOf(const Task& quest, int claimed) {
  if (quest.Completed < quest.Conditions) return TaskStatus::Go;
  return claimed == quest.Completed ? TaskStatus::Done : TaskStatus::Claim;
}

}  // namespace

DailyQuests::DailyQuests(Player& account)
    : account(account),
      hero(account.GetSelectedCharacter()),
      timer(account.Timers.GetOrCreateTimer(foundation::CreateMD5("daily_quests_refresh_" + hero.Id))),
      deeds(hero.OnDid.Connect([this](Deed deed, int amount) { Count(deed, amount); })) {}

DailyQuests::~DailyQuests() = default;

// If the clock was ahead when they started, they must not last longer than a day.
bool DailyQuests::AreOver() const {
  return !timer.IsRunning() || timer.LeftTime() <= engine::TimeSpan(0) || timer.LeftTime() > lasting;
}

engine::TimeSpan DailyQuests::LeftTime() const {
  return timer.LeftTime();
}

// Pays out rewards that weren't claimed in time. Goes by the saved progress alone: if the clock was wrong, so is Day().
void DailyQuests::TryToUpdateDailyQuests() {
  if (!AreOver()) return;
  for (const auto& [kind, map] : hero.Context().stuff.DailyQuestMaps) Pay(map);
  hero.Record().Progress.Daily.clear();
  timer.Start(lasting);
  Changed();
}

void DailyQuests::Changed() {
  hero.Context().Changed();
  OnChanged.RaiseEach();
}

// Today's quests

engine::DayOfWeek DailyQuests::Day() const {
  return (timer.EndTime() - lasting).DayOfWeek();
}

std::vector<Task> DailyQuests::GetDailyQuests() const {
  std::vector<Task> quests;
  for (const auto& [kind, map] : hero.Context().stuff.DailyQuestMaps)
    if (FindToday(kind)) quests.push_back(Describe(map));
  return quests;
}

const DailyQuestMap* DailyQuests::FindToday(TaskIDs kind) const {
  const DailyQuestMap* map = hero.Context().stuff.DailyQuestMaps.Find(kind);
  const char today = static_cast<char>('0' + static_cast<int>(Day()));
  return map && map->DayOfWeek.find(today) != std::string::npos ? map : nullptr;
}

Task DailyQuests::Describe(const DailyQuestMap& map) const {
  Task quest{.TaskId = map.TaskId,
             .Title = map.TitleLocaleID,
             .Goal = map.N,
             .Conditions = map.N,
             .Reward = map.Reward,
             .RewardCount = map.RewardCount};
  const auto& saved = hero.Record().Progress.Daily;
  const auto found = std::ranges::find(saved, static_cast<int>(map.TaskId), &save::Quest::ID);
  if (found == saved.end()) return quest;
  quest.Completed = std::min(found->Complete, map.N);
  quest.Status = StatusOf(quest, found->Claimed);
  return quest;
}

bool DailyQuests::HasAnyClaimTasks() const {
  for (const auto& [kind, map] : hero.Context().stuff.DailyQuestMaps)
    if (FindToday(kind) && Describe(map).Status == TaskStatus::Claim) return true;
  return false;
}

// Progress

save::Quest& DailyQuests::ProgressOf(TaskIDs kind) {
  auto& saved = hero.Record().Progress.Daily;
  const auto found = std::ranges::find(saved, static_cast<int>(kind), &save::Quest::ID);
  return found == saved.end() ? saved.emplace_back(save::Quest{.ID = static_cast<int>(kind)}) : *found;
}

void DailyQuests::Count(Deed deed, int amount) {
  for (const Counted& each : counted)
    if (each.deed == deed) CompleteConditionOfTask(each.kind, each.isOne ? 1 : amount);
}

// Every completed quest also counts towards the one that asks for completed quests.
void DailyQuests::CompleteConditionOfTask(TaskIDs kind, int count) {
  const DailyQuestMap* map = FindToday(kind);
  if (!map || Describe(*map).Status != TaskStatus::Go) return;
  save::Quest& progress = ProgressOf(kind);
  progress.Complete = std::min(progress.Complete + count, map->N);
  if (progress.Complete == map->N) {
    hero.Context().analytics.Did("task_done", {{"task_type", engine::NameOf(kind)}});
    if (kind != TaskIDs::CompleteNDailies) CompleteConditionOfTask(TaskIDs::CompleteNDailies, 1);
  }
  Changed();
}

Loot DailyQuests::GetReward(TaskIDs kind) {
  const DailyQuestMap* map = FindToday(kind);
  return map ? Pay(*map) : Loot{};
}

Loot DailyQuests::Pay(const DailyQuestMap& map) {
  if (Describe(map).Status != TaskStatus::Claim) return {};
  save::Quest& progress = ProgressOf(map.TaskId);
  progress.Claimed = progress.Complete;
  Loot won = RewardThePlayer(account, map.TaskId, map.Reward, map.RewardCount);
  hero.Context().analytics.Did("task_get_reward", {{"task_type", engine::NameOf(map.TaskId)}});
  Changed();
  return won;
}

}  // namespace model
