#include "game/model/tasks/Achievements.h"

#include <algorithm>
#include <optional>

#include "engine/core/Enumeration.h"
#include "game/model/Context.h"
#include "game/model/account/Player.h"
#include "game/model/save/Save.h"
#include "game/model/tasks/TaskReward.h"

namespace model {

using config::TaskIDs;

namespace {

// After each of these deeds, the hero may have reached a new stage of an achievement. A deed is reported with a value,
// such as the number of the dungeon.
constexpr struct {
  TaskIDs kind;
  Deed deed;
} deeds[] = {
    {TaskIDs::KillingNewBossInDungeon, Deed::BeatDungeonBoss},
    // This achievement is also checked at each new level. In the hall, it is checked for heroes who had already reached
    // the level when new tables added a stage for it.
    {TaskIDs::LevelUp, Deed::EnterHall},
    {TaskIDs::StartingBonus, Deed::StartGame},
    {TaskIDs::SharpenAllEquipmentForNLevels, Deed::Sharpen},
    {TaskIDs::DailyEntryNConsecutiveDays, Deed::EnterHall},
    {TaskIDs::UsingNewContentFirstMazeBoss, Deed::BeatMazeBoss},
    {TaskIDs::UsingNewContentFirstTowerFloor, Deed::ClearTowerFloor},
};

// Some goals are reached step by step. For example, 3 of 8 slots have been sharpened.
struct Steps {
  int done, total;
};

std::optional<Steps> StepsTowards(int goal, TaskIDs kind, const Character& hero) {
  if (kind == TaskIDs::DailyEntryNConsecutiveDays) return Steps{hero.DailyEntryCounter(), goal};
  if (kind == TaskIDs::SharpenAllEquipmentForNLevels) {
    const auto& slots = hero.Equipment.Cells();
    const auto sharp = std::ranges::count_if(slots, [goal](const auto& slot) { return slot.second.Quality >= goal; });
    return Steps{static_cast<int>(sharp), static_cast<int>(slots.size())};
  }
  return {};
}

bool IsReached(int goal, TaskIDs kind, const Character& hero, int deedValue) {
  if (const auto steps = StepsTowards(goal, kind, hero)) return steps->done >= steps->total;
  if (kind == TaskIDs::KillingNewBossInDungeon) return deedValue >= goal;
  if (kind == TaskIDs::LevelUp) return hero.Level() >= goal;
  return true;  // the deed is enough
}

}  // namespace

Achievements::Achievements(Player& account)
    : account(account),
      hero(account.GetSelectedCharacter()),
      deedConnection(hero.OnDeed.Connect([this](Deed deed, int value) { HandleDeed(deed, value); })),
      levelConnection(hero.OnLevelChanged.Connect([this] { CheckOpenStages(TaskIDs::LevelUp, 0); })) {
  // The save may be damaged, and the tables may have fewer stages than they had.
  for (save::Achievement& progress : hero.Record().Progress.Achievements) {
    const int stages = static_cast<int>(StagesOf(static_cast<TaskIDs>(progress.ID)).size());
    progress.Paid = std::max(0, progress.Paid);
    progress.Unclaimed = std::clamp(progress.Unclaimed, 0, std::max(0, stages - progress.Paid));
  }
}

Achievements::~Achievements() = default;

void Achievements::NotifyChanged() {
  hero.Context().MarkChanged();
  OnChanged.RaiseSafely();
}

save::Achievement& Achievements::ProgressOf(TaskIDs kind) {
  auto& saved = hero.Record().Progress.Achievements;
  const auto found = std::ranges::find(saved, static_cast<int>(kind), &save::Achievement::ID);
  return found == saved.end() ? saved.emplace_back(save::Achievement{.ID = static_cast<int>(kind)}) : *found;
}

Achievements::Stages Achievements::StagesOf(TaskIDs kind) const {
  Stages found;
  for (const auto& stage : hero.Context().stuff.AchievementsLevelsMap)
    if (stage.TaskId == kind) found.push_back(&stage);
  std::ranges::stable_sort(found, {}, &config::AchievementsLevelsMap::Count);
  return found;
}

// Display

std::vector<Task> Achievements::GetAchievements() const {
  std::vector<Task> tasks;
  for (const auto& [kind, deed] : deeds)
    for (const auto& row : hero.Context().stuff.AchievementsMaps)
      if (row.TaskId == kind) tasks.push_back(Describe(row));
  return tasks;
}

Task Achievements::Describe(const config::AchievementMap& row) const {
  const auto& allSaved = hero.Record().Progress.Achievements;
  const auto saved = std::ranges::find(allSaved, static_cast<int>(row.TaskId), &save::Achievement::ID);
  const int paid = saved == allSaved.end() ? 0 : saved->Paid;
  const int unclaimed = saved == allSaved.end() ? 0 : saved->Unclaimed;

  // The current stage is the first whose reward isn't paid, or the last one after all are.
  const Stages stages = StagesOf(row.TaskId);
  const int stageCount = static_cast<int>(stages.size());
  const bool isDone = paid >= stageCount;
  const config::AchievementsLevelsMap& current = *stages.at(static_cast<size_t>(isDone ? stageCount - 1 : paid));

  Task task{.TaskId = row.TaskId,
            .Title = row.TitleLocaleID,
            .Goal = current.Count,
            .Completed = paid + unclaimed,
            .Conditions = stageCount,
            .Reward = current.Reward,
            .RewardCount = current.RewardCount};
  const auto steps = StepsTowards(current.Count, row.TaskId, hero);
  if (steps) {
    // Once a stage is reached, it stays so. But the steps may drop before the player claims the reward, for example
    // when they miss a day.
    task.Completed = unclaimed > 0 ? steps->total : steps->done;
    task.Conditions = steps->total;
  }
  task.IsCounted = steps || row.TaskId == TaskIDs::StartingBonus;  // players see "3 / 8"
  // The text about days in a row has the goal in it. There, the steps replace the goal.
  task.CountsGoal = row.TaskId == TaskIDs::DailyEntryNConsecutiveDays;

  if (isDone)
    task.Status = TaskStatus::Done;
  else if (unclaimed > 0)
    task.Status = TaskStatus::Claim;
  else
    task.Status = TaskStatus::Go;
  return task;
}

bool Achievements::HasAnyClaimTasks() const {
  return std::ranges::any_of(hero.Record().Progress.Achievements,
                             [](const save::Achievement& progress) { return progress.Unclaimed > 0; });
}

// Progress

void Achievements::HandleDeed(Deed deed, int value) {
  for (const auto& row : deeds)
    if (row.deed == deed) CheckOpenStages(row.kind, value);
}

void Achievements::CheckOpenStages(TaskIDs kind, int deedValue) {
  save::Achievement& progress = ProgressOf(kind);
  const int previouslyUnclaimed = progress.Unclaimed;

  // The starting bonus is a reward for each start of the game. Players have to claim it before they get the next one.
  if (kind == TaskIDs::StartingBonus && previouslyUnclaimed > 0) return;
  const bool isOneStagePerDeed = kind == TaskIDs::StartingBonus || kind == TaskIDs::SharpenAllEquipmentForNLevels;

  const Stages stages = StagesOf(kind);
  const auto firstOpen = static_cast<size_t>(progress.Paid + progress.Unclaimed);
  for (size_t stage = firstOpen; stage < stages.size(); ++stage) {
    if (!IsReached(stages[stage]->Count, kind, hero, deedValue)) break;
    ++progress.Unclaimed;
    if (isOneStagePerDeed) break;
  }
  if (progress.Unclaimed != previouslyUnclaimed) NotifyChanged();
}

Loot Achievements::GetReward(TaskIDs kind) {
  save::Achievement& progress = ProgressOf(kind);
  if (progress.Unclaimed == 0) return {};
  const auto& stage = *StagesOf(kind).at(static_cast<size_t>(progress.Paid));
  ++progress.Paid;
  --progress.Unclaimed;
  Loot won = RewardThePlayer(account, kind, stage.Reward, stage.RewardCount);
  hero.Context().analytics.ReportEvent("task_get_reward", {{"task_type", engine::NameOf(kind)}});
  NotifyChanged();
  return won;
}

}  // namespace model
