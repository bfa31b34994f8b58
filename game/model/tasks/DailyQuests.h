#pragma once
#include <vector>

#include "engine/core/DateTime.h"
#include "engine/core/Event.h"
#include "game/config/TaskRecords.h"
#include "game/model/loot/LootPiece.h"
#include "game/model/tasks/Task.h"

namespace model {

class Hero;
class SavedTimer;
namespace save {
struct Quest;
}

// A hero's daily quests, such as "craft 3 items". The tables say which quests there are on each day of the week.
//
// New quests start when the player sees them for the first time, and expire 24 hours later. Deeds still count until the
// quests are replaced. Then the hero automatically gets the rewards that the player hasn't claimed.
class DailyQuests {
 public:
  explicit DailyQuests(Account& account);
  ~DailyQuests();

  bool HaveExpired() const;
  void TryToUpdateDailyQuests();  // replaces the quests if they have expired
  std::vector<Task> GetDailyQuests() const;
  engine::TimeSpan LeftTime() const;     // until they expire
  bool HasAnyClaimTasks() const;         // whether a reward is waiting
  Loot ClaimReward(config::TaskIDs id);  // empty if there is nothing to claim

 private:
  engine::DayOfWeek FirstDay() const;  // on which the current quests started
  const config::DailyQuestRow* FindCurrent(config::TaskIDs id) const;

  save::Quest& ProgressOf(config::TaskIDs id);
  Task Describe(const config::DailyQuestRow& row) const;
  void HandleDeed(Deed deed, int value);
  bool AddProgress(config::TaskIDs id, int count);
  Loot ClaimReward(const config::DailyQuestRow& row);

  Account& account;
  Hero& hero;
  SavedTimer& timer;
  engine::Connection deedConnection;
};

}  // namespace model
