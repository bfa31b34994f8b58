/*
 * Defines which deed each achievement depends on, and decides whether the goal of a stage is met.
 * StagesOf takes an achievement's stages from the config tables, and IsGoalReached tests one goal
 * against the hero or the value of the deed. Where a goal consists of steps, it asks
 * FindStepsToGoal, so that progress and completion can't disagree.
 */
#include "game/model/tasks/AchievementRules.h"

#include <algorithm>

#include "game/config/Tables.h"
#include "game/model/account/Hero.h"

namespace model {

using config::TaskIDs;

static constexpr AchievementRule achievementRules[] = {
    {TaskIDs::KillingNewBossInDungeon, Deed::BeatDungeonBoss, StagePace::AllReached, TaskNumbers::Goal},
    // This one is also checked at each new level. The check in the hall is for heroes who had already reached a level
    // when new tables added a stage for it.
    {TaskIDs::LevelUp, Deed::EnterHall, StagePace::AllReached, TaskNumbers::Goal},
    {TaskIDs::StartingBonus, Deed::StartGame, StagePace::OneAtATime, TaskNumbers::GoalAndProgress},
    {TaskIDs::SharpenAllEquipmentForNLevels, Deed::Sharpen, StagePace::OnePerDeed, TaskNumbers::GoalAndProgress},
    {TaskIDs::DailyEntryNConsecutiveDays, Deed::EnterHall, StagePace::AllReached, TaskNumbers::Progress},
    {TaskIDs::UsingNewContentFirstMazeBoss, Deed::BeatMazeBoss, StagePace::AllReached, TaskNumbers::Goal},
    {TaskIDs::UsingNewContentFirstTowerFloor, Deed::ClearTowerFloor, StagePace::AllReached, TaskNumbers::Goal},
};

std::span<const AchievementRule> AchievementRules() {
  return achievementRules;
}

const AchievementRule& AchievementRuleOf(TaskIDs id) {
  // The id must be in achievementRules. For any other, `find` returns the end of the array, which
  // must not be dereferenced.
  return *std::ranges::find(achievementRules, id, &AchievementRule::id);
}

std::vector<AchievementStage> StagesOf(TaskIDs id, const config::Tables& tables) {
  std::vector<AchievementStage> stages;
  std::ranges::copy_if(tables.achievementsLevels, std::back_inserter(stages),
                       [id](const AchievementStage& stage) { return stage.TaskId == id; });
  // Lowest goal first. Stages with an equal Count keep their order from the table, because the
  // sort is stable.
  std::ranges::stable_sort(stages, {}, &AchievementStage::Count);
  return stages;
}

bool IsGoalReached(TaskIDs id, int goal, const Hero& hero, int deedValue) {
  switch (id) {
    case TaskIDs::KillingNewBossInDungeon:
      return deedValue >= goal;
    case TaskIDs::LevelUp:
      return hero.Level() >= goal;
    case TaskIDs::SharpenAllEquipmentForNLevels:
    case TaskIDs::DailyEntryNConsecutiveDays: {
      // FindStepsToGoal has a value for exactly the two ids handled here. Another case that shares
      // this code needs a branch there too, or this dereferences an empty optional.
      const StepsToGoal steps = *FindStepsToGoal(id, goal, hero);
      return steps.done >= steps.total;
    }
    default:  // Nothing is asked for but the deed itself, such as beating a boss of the maze.
      return true;
  }
}

std::optional<StepsToGoal> FindStepsToGoal(TaskIDs id, int goal, const Hero& hero) {
  // `done` isn't capped: a counter of 7 with a goal of 5 gives 7 of 5, which is why IsGoalReached
  // compares with >=.
  if (id == TaskIDs::DailyEntryNConsecutiveDays) return StepsToGoal{.done = hero.DailyEntryCounter(), .total = goal};
  if (id == TaskIDs::SharpenAllEquipmentForNLevels) {
    const auto& slots = hero.equipment.Cells();
    // The goal is a sharpness that all cells must have, so the total is the number of cells, not
    // the goal. With goal 5 and sharpness 5, 7 and 3, this gives 2 of 3, and the goal isn't
    // reached.
    const auto sharp = std::ranges::count_if(slots, [goal](const auto& slot) { return slot.second.sharpness >= goal; });
    return StepsToGoal{.done = static_cast<int>(sharp), .total = static_cast<int>(slots.size())};
  }
  return {};
}

}  // namespace model
