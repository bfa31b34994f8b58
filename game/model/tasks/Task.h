#pragma once
#include <string>

#include "game/config/TaskIDs.h"

namespace model {

// Deeds that count for quests and achievements. Report each with a single call, giving the amount or the value noted
// here: hero.ReportDeed(Deed::Recycle, 5)
enum class Deed {
  StartGame,
  EnterHall,
  BeatDungeonBoss,  // number of the dungeon
  ClearTowerFloor,
  BeatMazeBoss,
  FightInArena,
  Sharpen,
  Craft,
  Recycle,
  ImproveGem,  // every attempt
  Buy,
  RefreshMarket,
  WatchVideo,
};

enum class TaskStatus { Go, Claim, Done };

// Which numbers players see in the description of a task.
enum class TaskNumbers {
  Goal,             // "Reach level 10"
  Progress,         // "Craft pieces of gear: 3 / 10"
  GoalAndProgress,  // "Sharpen every slot to +5 · 3 / 8"
};

// A quest or an achievement, as shown to the player.
struct Task {
  config::TaskIDs taskId{};
  std::string title;  // text key; "_description" is added for the description
  TaskNumbers numbers = TaskNumbers::Progress;
  int goal = 0;
  int completed = 0, conditions = 0;  // progress: done and total
  TaskStatus status{};
  config::TaskRewardType reward{};
  int rewardCount = 0;
};

}  // namespace model
