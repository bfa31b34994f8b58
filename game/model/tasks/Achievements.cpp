#include "game/model/tasks/Achievements.h"

#include <algorithm>

#include "engine/core/Enumeration.h"
#include "game/model/Context.h"
#include "game/model/account/Player.h"
#include "game/model/save/Save.h"
#include "game/model/tasks/AchievementRules.h"
#include "game/model/tasks/TaskReward.h"

namespace model {

using config::TaskIDs;

Achievements::Achievements(Player& account)
    : account(account),
      hero(account.GetSelectedCharacter()),
      deedConnection(hero.OnDeed.Connect([this](Deed deed, int value) { HandleDeed(deed, value); })),
      levelConnection(hero.OnLevelChanged.Connect([this] { CheckOpenStages(AchievementRuleOf(TaskIDs::LevelUp)); })) {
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
  for (const AchievementRule& rule : AchievementRules())
    for (const auto& row : hero.Context().stuff.AchievementsMaps)
      if (row.TaskId == rule.kind) tasks.push_back(Describe(row, rule.numbers));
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

  Task task{.TaskId = row.TaskId,
            .Title = row.TitleLocaleID,
            .Numbers = numbers,
            .Goal = goal,
            .Reward = current.Reward,
            .RewardCount = current.RewardCount};

  // Some goals are reached in steps, such as sharpening 8 slots. Players then see how many are done: 3/8. Other goals
  // are reached all at once, such as beating a boss. Players then see how many stages of the achievement are reached.
  if (const auto steps = FindStepsToGoal(row.TaskId, goal, hero)) {
    // A stage that has been reached stays so, even if steps are lost before the player claims the reward. For example,
    // the player may miss a day.
    const bool isReached = unclaimed > 0;
    task.Completed = isReached ? steps->total : steps->done;
    task.Conditions = steps->total;
  } else {
    task.Completed = paid + unclaimed;
    task.Conditions = stageCount;
  }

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
  for (const AchievementRule& rule : AchievementRules())
    if (rule.deed == deed) CheckOpenStages(rule, value);
}

void Achievements::CheckOpenStages(const AchievementRule& rule, int deedValue) {
  save::Achievement& saved = RecordOf(rule.kind);
  const bool mustClaimFirst = rule.pace == StagePace::OneAtATime && saved.Unclaimed > 0;
  if (mustClaimFirst) return;

  const Stages stages = StagesOf(rule.kind);
  const auto firstOpen = static_cast<size_t>(saved.Paid + saved.Unclaimed);
  const bool canReachSeveral = rule.pace == StagePace::AllReached;  // otherwise, each stage takes another deed
  int reached = 0;
  for (size_t stage = firstOpen; stage < stages.size(); ++stage) {
    if (!IsGoalReached(rule.kind, stages[stage]->Count, hero, deedValue)) break;
    ++reached;
    if (!canReachSeveral) break;
  }
  if (reached == 0) return;
  saved.Unclaimed += reached;
  NotifyChanged();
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
