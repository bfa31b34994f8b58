#pragma once
#include <string>

#include "game/config/TaskIDs.h"

namespace model {

// What quests and achievements count. Whoever lets a hero do such a thing says so in one call, with how often or with
// the number that is named here: hero.Did(Deed::Recycle, 5)
enum class Deed {
  StartGame,
  EnterHall,
  BeatKing,  // the number of his dungeon
  ClearTowerFloor,
  BeatMazeBoss,
  FightInArena,
  Sharpen,
  Craft,
  Recycle,
  ImproveGem,  // each try
  Buy,
  RefreshMarket,
  WatchVideo,
};

enum class TaskStatus { Go, Claim, Done };

// A quest or an achievement, as the player sees it.
struct Task {
  config::TaskIDs TaskId{};
  std::string Title;  // its term; the description's ends in "_description", and both may name the goal
  int Goal = 0;
  TaskStatus Status{};
  int Completed = 0, Conditions = 0;  // how much of it is done
  bool IsCounted = true;              // whether that is shown
  bool CountsGoal = true;             // so many as its description names, not something else
  config::TaskRewardType Reward{};
  int RewardCount = 0;
};

}  // namespace model
