#pragma once
#include <vector>

#include "engine/core/Event.h"
#include "game/config/TaskRecords.h"
#include "game/model/loot/LootInfo.h"
#include "game/model/tasks/Task.h"

namespace model {

class Character;
struct AchievementRule;
namespace save {
struct Achievement;
}

// A hero's achievements. Each has several stages, and each stage has a goal and a reward. For example, an achievement
// for beating the bosses of dungeons may have three stages: dungeon 1, dungeon 3 and dungeon 8. The tables call them
// levels.
//
// The goal rises from stage to stage, so the hero reaches the stages in this order, and the player claims their rewards
// in the same order. At any time, some stages are paid. Then come the unclaimed ones, which the hero has reached but
// the player hasn't claimed. The rest are open. AchievementRules.h has what the hero has to do for them.
class Achievements {
 public:
  explicit Achievements(Player& account);
  ~Achievements();

  std::vector<Task> GetAchievements() const;
  bool HasAnyClaimTasks() const;
  Loot GetReward(config::TaskIDs kind);  // claims the lowest unclaimed stage; empty if there is none

  engine::Event<> OnChanged;

 private:
  using Stages = std::vector<const config::AchievementsLevelsMap*>;

  Stages StagesOf(config::TaskIDs kind) const;  // lowest first
  save::Achievement& RecordOf(config::TaskIDs kind);
  Task Describe(const config::AchievementMap& row, TaskNumbers numbers) const;
  void HandleDeed(Deed deed, int value);
  void CheckOpenStages(const AchievementRule& rule, int deedValue = 0);
  void NotifyChanged();

  Player& account;
  Character& hero;
  engine::Connection deedConnection, levelConnection;
};

}  // namespace model
