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

// After each `deed`, the hero may have reached a new stage of the achievement. Deeds are reported with a value, such as
// the number of the dungeon. `numbers` is what players see.
constexpr struct {
  TaskIDs kind;
  Deed deed;
  TaskNumbers numbers;
} achievements[] = {
    {TaskIDs::KillingNewBossInDungeon, Deed::BeatDungeonBoss, TaskNumbers::Goal},
    // This one is also checked at each new level. In the hall, it is checked for heroes who had already reached the
    // level when new tables added a stage for it.
    {TaskIDs::LevelUp, Deed::EnterHall, TaskNumbers::Goal},
    {TaskIDs::StartingBonus, Deed::StartGame, TaskNumbers::GoalAndProgress},
    {TaskIDs::SharpenAllEquipmentForNLevels, Deed::Sharpen, TaskNumbers::GoalAndProgress},
    {TaskIDs::DailyEntryNConsecutiveDays, Deed::EnterHall, TaskNumbers::Progress},
    {TaskIDs::UsingNewContentFirstMazeBoss, Deed::BeatMazeBoss, TaskNumbers::Goal},
    {TaskIDs::UsingNewContentFirstTowerFloor, Deed::ClearTowerFloor, TaskNumbers::Goal},
};

struct Progress {
  int done, total;
};

// Some goals are reached step by step. For example, 3 of 8 slots have been sharpened. Returns nullopt for the others.
std::optional<Progress> StepsTowards(int goal, TaskIDs kind, const Character& hero) {
  if (kind == TaskIDs::DailyEntryNConsecutiveDays) return Progress{hero.DailyEntryCounter(), goal};
  if (kind == TaskIDs::SharpenAllEquipmentForNLevels) {
    const auto& slots = hero.Equipment.Cells();
    const auto sharp = std::ranges::count_if(slots, [goal](const auto& slot) { return slot.second.Quality >= goal; });
    return Progress{static_cast<int>(sharp), static_cast<int>(slots.size())};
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
  for (save::Achievement& saved : hero.Record().Progress.Achievements) {
    const int stages = static_cast<int>(StagesOf(static_cast<TaskIDs>(saved.ID)).size());
    saved.Paid = std::max(0, saved.Paid);
    saved.Unclaimed = std::clamp(saved.Unclaimed, 0, std::max(0, stages - saved.Paid));
  }
}

Achievements::~Achievements() = default;

void Achievements::NotifyChanged() {
  hero.Context().MarkChanged();
  OnChanged.RaiseSafely();
}

save::Achievement& Achievements::RecordOf(TaskIDs kind) {
  auto& all = hero.Record().Progress.Achievements;
  const auto found = std::ranges::find(all, static_cast<int>(kind), &save::Achievement::ID);
  return found == all.end() ? all.emplace_back(save::Achievement{.ID = static_cast<int>(kind)}) : *found;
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
  for (const auto& achievement : achievements)
    for (const auto& row : hero.Context().stuff.AchievementsMaps)
      if (row.TaskId == achievement.kind) tasks.push_back(Describe(row, achievement.numbers));
  return tasks;
}

Task Achievements::Describe(const config::AchievementMap& row, TaskNumbers numbers) const {
  const auto& all = hero.Record().Progress.Achievements;
  const auto saved = std::ranges::find(all, static_cast<int>(row.TaskId), &save::Achievement::ID);
  const int paid = saved == all.end() ? 0 : saved->Paid;
  const int unclaimed = saved == all.end() ? 0 : saved->Unclaimed;

  // The current stage is the first whose reward isn't paid, or the last one after all are.
  const Stages stages = StagesOf(row.TaskId);
  const int stageCount = static_cast<int>(stages.size());
  const bool isDone = paid >= stageCount;
  const config::AchievementsLevelsMap& current = *stages.at(static_cast<size_t>(isDone ? stageCount - 1 : paid));
  const int goal = current.Count;

  // Players see the steps towards the goal. If there are none, they see how many stages the hero has reached.
  Progress progress{.done = paid + unclaimed, .total = stageCount};
  if (const auto steps = StepsTowards(goal, row.TaskId, hero)) {
    progress = *steps;
    // Once a stage is reached, it stays so. But the steps may drop before the player claims the reward, for example
    // when they miss a day.
    if (unclaimed > 0) progress.done = progress.total;
  }

  Task task{.TaskId = row.TaskId,
            .Title = row.TitleLocaleID,
            .Numbers = numbers,
            .Goal = goal,
            .Completed = progress.done,
            .Conditions = progress.total,
            .Reward = current.Reward,
            .RewardCount = current.RewardCount};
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
                             [](const save::Achievement& saved) { return saved.Unclaimed > 0; });
}

// Progress

void Achievements::HandleDeed(Deed deed, int value) {
  for (const auto& achievement : achievements)
    if (achievement.deed == deed) CheckOpenStages(achievement.kind, value);
}

void Achievements::CheckOpenStages(TaskIDs kind, int deedValue) {
  save::Achievement& saved = RecordOf(kind);

  // Each start of the game reaches one stage of the starting bonus. But players have to claim it before the next one.
  if (kind == TaskIDs::StartingBonus && saved.Unclaimed > 0) return;
  // Each sharpening also reaches one stage at most, even if the slots are sharp enough for several.
  const bool isOneStagePerDeed = kind == TaskIDs::StartingBonus || kind == TaskIDs::SharpenAllEquipmentForNLevels;

  const Stages stages = StagesOf(kind);
  const int previouslyUnclaimed = saved.Unclaimed;
  const auto firstOpen = static_cast<size_t>(saved.Paid + saved.Unclaimed);
  for (size_t stage = firstOpen; stage < stages.size(); ++stage) {
    if (!IsReached(stages[stage]->Count, kind, hero, deedValue)) break;
    ++saved.Unclaimed;
    if (isOneStagePerDeed) break;
  }
  if (saved.Unclaimed != previouslyUnclaimed) NotifyChanged();
}

Loot Achievements::GetReward(TaskIDs kind) {
  save::Achievement& saved = RecordOf(kind);
  if (saved.Unclaimed == 0) return {};
  const auto& stage = *StagesOf(kind).at(static_cast<size_t>(saved.Paid));
  ++saved.Paid;
  --saved.Unclaimed;
  Loot won = RewardThePlayer(account, kind, stage.Reward, stage.RewardCount);
  hero.Context().analytics.ReportEvent("task_get_reward", {{"task_type", engine::NameOf(kind)}});
  NotifyChanged();
  return won;
}

}  // namespace model
