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

// A hero's quests for today. The tables assign them to days of the week. They last 24 hours from when they were first
// shown. After that, unclaimed rewards are paid out.
class DailyQuests {
 public:
  explicit DailyQuests(Player& account);
  ~DailyQuests();

  void TryToUpdateDailyQuests();  // replaces expired quests; until then, deeds still count towards them
  std::vector<Task> GetDailyQuests() const;
  engine::TimeSpan LeftTime() const;     // until they expire
  bool HasAnyClaimTasks() const;         // whether a reward is waiting
  Loot GetReward(config::TaskIDs kind);  // empty if there is nothing to claim

  engine::Event<> OnChanged;

 private:
  bool HaveExpired() const;
  engine::DayOfWeek Day() const;  // on which the quests started
  Task Describe(const config::DailyQuestMap& row) const;
  const config::DailyQuestMap* FindToday(config::TaskIDs kind) const;
  save::Quest& ProgressOf(config::TaskIDs kind);
  void HandleDeed(Deed deed, int amount);
  void CompleteConditionOfTask(config::TaskIDs kind, int count);
  Loot Pay(const config::DailyQuestMap& row);  // empty if there is nothing to claim
  void NotifyChanged();

  Player& account;
  Character& hero;
  PTimer& timer;
  engine::Connection deedConnection;
};

}  // namespace model
