#include "game/model/tasks/Achievements.h"

#include <algorithm>
#include <limits>

#include "engine/core/Enumeration.h"
#include "game/config/Tables.h"
#include "game/config/TaskRecords.h"
#include "game/model/Context.h"
#include "game/model/account/Account.h"
#include "game/model/save/Save.h"
#include "game/model/tasks/AchievementRules.h"
#include "game/model/tasks/AchievementTask.h"
#include "game/model/tasks/TaskReward.h"

namespace model {

using config::TaskIDs;

namespace {

// How many stages the hero can reach with a single deed.
int MaxStagesPerDeed(StagePace pace, int unclaimed) {
  switch (pace) {
    case StagePace::AllReached:
      return std::numeric_limits<int>::max();
    case StagePace::OnePerDeed:
      return 1;
    case StagePace::OneAtATime:
      return unclaimed == 0 ? 1 : 0;  // the player must claim the last reward first
  }
  return 0;
}

}  // namespace

Achievements::Achievements(Account& account)
    : account(account),
      hero(account.SelectedHero()),
      deedConnection(hero.OnDeed.Connect([this](Deed deed, int value) {
        for (const AchievementRule& rule : AchievementRules())
          if (rule.deed == deed) CheckGoals(rule, value);
      })),
      levelConnection(hero.OnLevelChanged.Connect([this] { CheckGoals(AchievementRuleOf(TaskIDs::LevelUp)); })) {
  // The save may be damaged, and the tables may have fewer stages than they had.
  for (save::Achievement& saved : hero.Record().Progress.Achievements) {
    const int stages = static_cast<int>(StagesOf(static_cast<TaskIDs>(saved.ID), hero.Context().tables).size());
    saved.Paid = std::max(0, saved.Paid);
    saved.Unclaimed = std::clamp(saved.Unclaimed, 0, std::max(0, stages - saved.Paid));
  }
}

Achievements::~Achievements() = default;

save::Achievement& Achievements::RecordOf(TaskIDs id) {
  auto& all = hero.Record().Progress.Achievements;
  const auto found = std::ranges::find(all, static_cast<int>(id), &save::Achievement::ID);
  return found == all.end() ? all.emplace_back(save::Achievement{.ID = static_cast<int>(id)}) : *found;
}

void Achievements::CheckGoals(const AchievementRule& rule, int deedValue) {
  save::Achievement& saved = RecordOf(rule.id);
  const std::vector<AchievementStage> stages = StagesOf(rule.id, hero.Context().tables);
  const int maxReached = MaxStagesPerDeed(rule.pace, saved.Unclaimed);

  int reached = 0;
  const auto firstOpen = static_cast<size_t>(saved.Paid + saved.Unclaimed);  // the first that isn't reached yet
  for (size_t stage = firstOpen; stage < stages.size() && reached < maxReached; ++stage) {
    if (!IsGoalReached(rule.id, stages[stage].Count, hero, deedValue)) break;
    ++reached;
  }
  if (reached == 0) return;
  saved.Unclaimed += reached;
  hero.Context().MarkChanged();
}

Loot Achievements::ClaimReward(TaskIDs id) {
  save::Achievement& saved = RecordOf(id);
  if (saved.Unclaimed == 0) return {};
  const AchievementStage stage = StagesOf(id, hero.Context().tables).at(static_cast<size_t>(saved.Paid));
  ++saved.Paid;
  --saved.Unclaimed;
  Loot won = GiveTaskReward(account, id, stage.Reward, stage.RewardCount);
  hero.Context().analytics.ReportEvent("task_get_reward", {{"task_type", engine::NameOf(id)}});
  hero.Context().MarkChanged();
  return won;
}

bool Achievements::HasAnyClaimTasks() const {
  return std::ranges::any_of(hero.Record().Progress.Achievements,
                             [](const save::Achievement& saved) { return saved.Unclaimed > 0; });
}

std::vector<Task> Achievements::GetAchievements() const {
  const auto& saved = hero.Record().Progress.Achievements;
  std::vector<Task> tasks;
  for (const AchievementRule& rule : AchievementRules()) {
    const auto found = std::ranges::find(saved, static_cast<int>(rule.id), &save::Achievement::ID);
    const save::Achievement progress = found == saved.end() ? save::Achievement() : *found;
    for (const config::AchievementRow& row : hero.Context().tables.Achievements)
      if (row.TaskId == rule.id) tasks.push_back(DescribeAchievement(rule, row.TitleLocaleID, progress, hero));
  }
  return tasks;
}

}  // namespace model
