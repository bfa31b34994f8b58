#pragma once
#include <optional>
#include <span>
#include <vector>

#include "game/config/TaskRecords.h"
#include "game/model/tasks/Task.h"

namespace config {
struct Tables;
}

namespace model {

class Hero;

// How many stages of an achievement the hero can reach at once.
enum class StagePace {
  AllReached,  // every stage whose goal is met; a hero who beats dungeon 3 first also gets the stage for dungeon 1
  OnePerDeed,  // one for each deed, even if the next goal is already met
  OneAtATime,  // one for each deed, and none until the player has claimed the reward of the previous stage
};

// What the hero has to do for an achievement. Each achievement has several stages, and each stage has a goal: a number
// from the tables, such as the level to reach.
struct AchievementRule {
  config::TaskIDs id;
  Deed deed;  // After each of these deeds, the goals are checked.
  StagePace pace;
  TaskNumbers numbers;  // what players see
};
std::span<const AchievementRule> AchievementRules();  // in the order in which players see them
const AchievementRule& AchievementRuleOf(config::TaskIDs id);

using AchievementStage = config::AchievementsLevelsRow;  // the tables call them levels
std::vector<AchievementStage> StagesOf(config::TaskIDs id, const config::Tables& tables);  // lowest goal first

// `deedValue` is what was reported with the deed, such as the number of the dungeon.
bool IsGoalReached(config::TaskIDs id, int goal, const Hero& hero, int deedValue);

// Some goals are reached step by step. For example, to sharpen all slots to +5 takes 8 steps, one for each slot.
struct StepsToGoal {
  int done, total;
};
std::optional<StepsToGoal> FindStepsToGoal(config::TaskIDs id, int goal, const Hero& hero);

}  // namespace model
