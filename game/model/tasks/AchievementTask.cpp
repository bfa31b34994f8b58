#include "game/model/tasks/AchievementTask.h"

#include "game/model/Context.h"
#include "game/model/account/Hero.h"
#include "game/model/save/Save.h"

namespace model {

Task DescribeAchievement(const AchievementRule& rule, const std::string& titleKey, const save::Achievement& progress,
                         const Hero& hero) {
  const std::vector<AchievementStage> stages = StagesOf(rule.id, hero.Context().tables);
  const int stageCount = static_cast<int>(stages.size());
  const bool isDone = progress.Paid >= stageCount;
  const int stageIndex = isDone ? stageCount - 1 : progress.Paid;
  const AchievementStage& stage = stages.at(static_cast<size_t>(stageIndex));
  Task task{.TaskId = rule.id,
            .Title = titleKey,
            .Numbers = rule.numbers,
            .Goal = stage.Count,
            .Reward = stage.Reward,
            .RewardCount = stage.RewardCount};

  const bool isReached = progress.Unclaimed > 0;
  if (isDone)
    task.Status = TaskStatus::Done;
  else if (isReached)
    task.Status = TaskStatus::Claim;
  else
    task.Status = TaskStatus::Go;

  if (const auto steps = FindStepsToGoal(rule.id, stage.Count, hero)) {
    // This goal is reached in steps, such as sharpening 8 slots. Players see how many are done: 3 / 8. Later, steps can
    // be lost again, for example if the player misses a day. But a goal that has been reached stays so.
    task.Completed = isReached ? steps->total : steps->done;
    task.Conditions = steps->total;
  } else {
    // This goal is reached all at once, such as beating a boss. Players see how many stages they have reached.
    task.Completed = progress.Paid + progress.Unclaimed;
    task.Conditions = stageCount;
  }
  return task;
}

}  // namespace model
