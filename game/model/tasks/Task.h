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

// A quest or an achievement, as shown to the player.
struct Task {
  config::TaskIDs TaskId{};
  std::string Title;  // text key; "_description" is added for the description. Both may contain the goal
  int Goal = 0;
  TaskStatus Status{};
  int Completed = 0, Conditions = 0;  // progress: done and total
  bool IsCounted = true;              // whether to show progress
  bool CountsGoal = true;             // `Conditions` is the goal in the description
  config::TaskRewardType Reward{};
  int RewardCount = 0;
};

}  // namespace model
