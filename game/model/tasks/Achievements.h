#pragma once
#include <vector>

#include "engine/core/Event.h"
#include "game/config/TaskIDs.h"
#include "game/model/loot/LootPiece.h"
#include "game/model/tasks/Task.h"

namespace model {

class Hero;
struct AchievementRule;
namespace save {
struct Achievement;
}

// A hero's achievements. Each has several stages, and each stage has a goal and a reward. For example, an achievement
// for beating the bosses of dungeons has stages for dungeons 1, 3 and 8.
//
// The hero reaches the stages in this order, and the player claims their rewards in the same order. So the save only
// has two numbers for each achievement. For example, 1 paid and 1 unclaimed mean that the player has claimed the reward
// for dungeon 1, and can claim the one for dungeon 3. The hero still has to beat dungeon 8.
class Achievements {
 public:
  explicit Achievements(Account& account);
  ~Achievements();

  std::vector<Task> GetAchievements() const;
  bool HasAnyClaimTasks() const;         // whether a reward can be claimed
  Loot ClaimReward(config::TaskIDs id);  // empty if there is nothing to claim

 private:
  save::Achievement& RecordOf(config::TaskIDs id);  // adds a record to the save if there is none
  void CheckGoals(const AchievementRule& rule, int deedValue = 0);

  Account& account;
  Hero& hero;
  engine::Connection deedConnection, levelConnection;
};

}  // namespace model
