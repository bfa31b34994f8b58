/*
 * Turns the hero's deeds and level changes into reached stages, and pays out their rewards. Both
 * signals lead to CheckGoals, which raises `unclaimed` in the hero's saved record. ClaimReward
 * then moves one stage per call from `unclaimed` to `paid`. So `paid` is also the index of the
 * next stage to claim, and the sum of both is the index of the next one to reach.
 */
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
      // No limit here: the loop in CheckGoals ends at the last stage anyway.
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
      deedConnection(hero.onDeed.Connect([this](Deed deed, int value) {
        for (const AchievementRule& rule : AchievementRules())
          if (rule.deed == deed) CheckGoals(rule, value);
      })),
      levelConnection(hero.onLevelChanged.Connect([this] { CheckGoals(AchievementRuleOf(TaskIDs::LevelUp)); })) {
  // The save may be damaged, and the tables may have fewer stages than they had.
  for (save::Achievement& saved : hero.Record().progress.achievements) {
    const int stages = static_cast<int>(StagesOf(static_cast<TaskIDs>(saved.id), hero.Context().tables).size());
    saved.paid = std::max(0, saved.paid);
    // With 3 stages, 2 paid and 4 unclaimed become 2 and 1. If 5 are paid, the inner max keeps the
    // upper limit at 0 instead of -2, because std::clamp needs an upper limit that isn't below the
    // lower one. `paid` stays 5, so no stage is paid again if the tables grow.
    saved.unclaimed = std::clamp(saved.unclaimed, 0, std::max(0, stages - saved.paid));
  }
}

Achievements::~Achievements() = default;

save::Achievement& Achievements::RecordOf(TaskIDs id) {
  auto& all = hero.Record().progress.achievements;
  const auto found = std::ranges::find(all, static_cast<int>(id), &save::Achievement::id);
  return found == all.end() ? all.emplace_back(save::Achievement{.id = static_cast<int>(id)}) : *found;
}

void Achievements::CheckGoals(const AchievementRule& rule, int deedValue) {
  save::Achievement& saved = RecordOf(rule.id);
  const std::vector<AchievementStage> stages = StagesOf(rule.id, hero.Context().tables);
  const int maxReached = MaxStagesPerDeed(rule.pace, saved.unclaimed);

  int reached = 0;
  const auto firstOpen = static_cast<size_t>(saved.paid + saved.unclaimed);  // the first that isn't reached yet
  for (size_t stage = firstOpen; stage < stages.size() && reached < maxReached; ++stage) {
    // Stops at the first goal that isn't met, even if a later one is: two numbers can only
    // describe stages reached without a gap.
    if (!IsGoalReached(rule.id, stages[stage].Count, hero, deedValue)) break;
    ++reached;
  }
  if (reached == 0) return;
  saved.unclaimed += reached;
  hero.Context().MarkChanged();
}

Loot Achievements::ClaimReward(TaskIDs id) {
  save::Achievement& saved = RecordOf(id);
  if (saved.unclaimed == 0) return {};
  // Must be read before `paid` goes up. The index is valid because `unclaimed` is only above 0
  // while `paid` is below the number of stages.
  const AchievementStage stage = StagesOf(id, hero.Context().tables).at(static_cast<size_t>(saved.paid));
  // Both change together, so their sum, and with it the next stage to reach, stays the same.
  ++saved.paid;
  --saved.unclaimed;
  Loot won = GiveTaskReward(account, id, stage.Reward, stage.RewardCount);
  hero.Context().analytics.ReportEvent("task_get_reward", {{"task_type", engine::NameOf(id)}});
  hero.Context().MarkChanged();
  return won;
}

bool Achievements::HasAnyClaimTasks() const {
  return std::ranges::any_of(hero.Record().progress.achievements,
                             [](const save::Achievement& saved) { return saved.unclaimed > 0; });
}

std::vector<Task> Achievements::GetAchievements() const {
  const auto& saved = hero.Record().progress.achievements;
  std::vector<Task> tasks;
  for (const AchievementRule& rule : AchievementRules()) {
    const auto found = std::ranges::find(saved, static_cast<int>(rule.id), &save::Achievement::id);
    // An achievement without a record is shown with no progress. Unlike RecordOf, this doesn't add
    // one to the save.
    const save::Achievement progress = found == saved.end() ? save::Achievement() : *found;
    for (const config::AchievementRow& row : hero.Context().tables.achievements)
      if (row.TaskId == rule.id) tasks.push_back(DescribeAchievement(rule, row.TitleLocaleID, progress, hero));
  }
  return tasks;
}

}  // namespace model
