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

// A hero's achievements. Each has several levels, defined in the tables, and each level pays once.
class Achievements {
 public:
  explicit Achievements(Player& account);
  ~Achievements();

  std::vector<Task> GetAchievements() const;
  bool HasAnyClaimTasks() const;
  Loot GetReward(config::TaskIDs kind);  // claims the lowest unclaimed level; returns what was won

  engine::Event<> OnChanged;

  struct Rule;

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
