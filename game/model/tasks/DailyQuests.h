#pragma once
#include <vector>

#include "engine/core/DateTime.h"
#include "engine/core/Event.h"
#include "game/config/TaskRecords.h"
#include "game/model/loot/LootInfo.h"
#include "game/model/tasks/Task.h"

namespace model {

class Character;
class PTimer;
namespace save {
struct Quest;
}

// What a hero is asked to do today. The tables say which quests belong to which weekday. They last 24 hours from the
// moment when they were first looked at; a reward that still waits then is paid.
class DailyQuests {
 public:
  explicit DailyQuests(Player& account);
  ~DailyQuests();

  void TryToUpdateDailyQuests();  // new ones, once the old ones have ended
  std::vector<Task> GetDailyQuests() const;
  engine::TimeSpan LeftTime() const;
  bool HasAnyClaimTasks() const;
  Loot GetReward(config::TaskIDs kind);  // once it waits; what was won

  engine::Event<> OnChanged;

 private:
  bool AreOver() const;
  engine::DayOfWeek Day() const;  // on which they began
  Task Describe(const config::DailyQuestMap& map) const;
  const config::DailyQuestMap* FindToday(config::TaskIDs kind) const;
  save::Quest& ProgressOf(config::TaskIDs kind);
  void Count(Deed deed, int amount);
  void CompleteConditionOfTask(config::TaskIDs kind, int count);
  void Changed();

  Player& account;
  Character& hero;
  PTimer& timer;
  engine::Connection deeds;
};

}  // namespace model
