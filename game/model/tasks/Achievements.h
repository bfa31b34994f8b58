#pragma once
#include <vector>

#include "engine/core/Event.h"
#include "game/config/TaskRecords.h"
#include "game/model/loot/LootInfo.h"
#include "game/model/tasks/Task.h"

namespace model {

class Character;
namespace save {
struct Achievement;
}

// A hero's achievements. Each has several levels, defined in the tables. A level has a goal and a reward, and the goal
// rises from level to level.
//
// So the levels are always in this order: first those whose reward the player has claimed (paid), then those that the
// hero has reached but the player hasn't claimed (unclaimed), and finally those that are still open.
class Achievements {
 public:
  explicit Achievements(Player& account);
  ~Achievements();

  std::vector<Task> GetAchievements() const;
  bool HasAnyClaimTasks() const;
  Loot GetReward(config::TaskIDs kind);  // claims the lowest unclaimed level; empty if there is none

  engine::Event<> OnChanged;

  struct Rule;  // says when the levels of an achievement are reached

 private:
  using Levels = std::vector<const config::AchievementsLevelsMap*>;

  Levels LevelsOf(config::TaskIDs kind) const;  // lowest first
  save::Achievement& ProgressOf(config::TaskIDs kind);
  Task Describe(const config::AchievementMap& row) const;
  void HandleDeed(Deed deed, int value);
  void UpdateProgress(const Rule& rule, int value);
  void NotifyChanged();

  Player& account;
  Character& hero;
  engine::Connection deedConnection, levelConnection;
};

}  // namespace model
