#include "game/model/tasks/AchievementTask.h"

#include "game/model/Context.h"
#include "game/model/account/Hero.h"
#include "game/model/save/Save.h"

namespace model {

Task DescribeAchievement(const AchievementRule& rule, const std::string& titleKey, const save::Achievement& progress,
                         const Hero& hero) {
  const std::vector<AchievementStage> stages = StagesOf(rule.id, hero.Context().tables);
  const int stageCount = static_cast<int>(stages.size());
  const bool isDone = progress.paid >= stageCount;
  const int stageIndex = isDone ? stageCount - 1 : progress.paid;
  const AchievementStage& stage = stages.at(static_cast<size_t>(stageIndex));
  Task task{.taskId = rule.id,
            .title = titleKey,
            .numbers = rule.numbers,
            .goal = stage.Count,
            .reward = stage.Reward,
            .rewardCount = stage.RewardCount};

  const bool isReached = progress.unclaimed > 0;
  if (isDone)
    task.status = TaskStatus::Done;
  else if (isReached)
    task.status = TaskStatus::Claim;
  else
    task.status = TaskStatus::Go;

  if (const auto steps = FindStepsToGoal(rule.id, stage.Count, hero)) {
    // This goal is reached in steps, such as sharpening 8 slots. Players see how many are done: 3 / 8. Later, steps can
    // be lost again, for example if the player misses a day. But a goal that has been reached stays so.
    task.completed = isReached ? steps->total : steps->done;
    task.conditions = steps->total;
  } else {
    // This goal is reached all at once, such as beating a boss. Players see how many stages they have reached.
    task.completed = progress.paid + progress.unclaimed;
    task.conditions = stageCount;
  }
  return task;
}

}  // namespace model
