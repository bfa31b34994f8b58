#pragma once
#include <memory>
#include <string>
#include <vector>

#include "game/foundation/ModelItem.h"
#include "game/model/loot/LootManager.h"

namespace model {

class Character;
namespace save {
struct InvasionPortals;
}

// One of the day's bosses, see `InvasionPortals`.
struct InvasionPortalsBossInfo {
  enum class BossStatus {
    Locked,     // one of the bosses before it has to be fought first
    Available,  // the hero can fight it or, if it has no tries left, is fighting it right now
    Slayed,
    Escaped,  // the hero has lost; see BringBack
  };

  std::string Id;
  int Level = 0;
  const config::InvasionPortalsBossLevelsMap* LevelInfo = nullptr;  // level difference to the hero
  BossStatus Status{};
  int RemainingTries = 1;  // a fight uses one up when it begins
  std::vector<std::string> SkillIDs;
  Loot Reward;  // set once the boss is slain
  bool RewardTaken = false;

  bool IsInFight() const { return Status == BossStatus::Available && RemainingTries <= 0; }
  bool HasReward() const { return Status == BossStatus::Slayed && !Reward.empty() && !RewardTaken; }
};

// Every day (UTC) brings three bosses. The hero fights them one after the other, and has one try for each. The more of
// them they defeat in a row, the better the rewards. A boss that wins escapes. If the player watches a video, the hero
// can fight it once more.
//
// The player claims each reward. If new bosses come in the middle of the game, they wait until everything is claimed.
// If they come at the start of the game, what is unclaimed is paid out automatically.
class InvasionPortals {
 public:
  using BossStatus = InvasionPortalsBossInfo::BossStatus;
  static constexpr int FirstLevel() { return 20; }  // hero level that unlocks them

  InvasionPortals(Player& account, model::LootManager& loot);

  // The day
  void CheckForNewDay();              // brings new bosses if they are due and no reward is unclaimed
  engine::TimeSpan LeftTime() const;  // until new bosses are due; 0 if they are
  foundation::ModelItem<bool> HasUnseenBosses{false, foundation::Notify::Changes};
  void OnBossesAreSeen();

  // The bosses. Functions refer to them by their index in this list.
  const std::vector<InvasionPortalsBossInfo>& Bosses() const { return bosses; }
  int VictoryStreak() const;          // how many the hero has defeated in a row
  int LastUnlockedBossIndex() const;  // -1 if all are locked
  engine::Event<> OnChanged;

  // Call PrepareFight when a fight begins, and then report its result. The result is ignored if other bosses have come
  // since.
  std::shared_ptr<const config::InvasionPortalsLocation> PrepareFight(int boss);
  void OnBossDefeated(const config::InvasionPortalsLocation& fight, const LootRecipient& recipient);
  void OnPlayerDefeated(const config::InvasionPortalsLocation& fight);
  void BringBack(int boss);  // for another try, after it has escaped

  bool HasReward() const;     // whether one is unclaimed
  Loot TakeReward(int boss);  // empty the second time

  // For developers. Unlocks this boss as if the hero had defeated those before it, and locks the others. Bosses that
  // have escaped stay as they are.
  void SetLastUnlockedBossIndex(int value);

 private:
  std::vector<InvasionPortalsBossInfo> ReadBosses();
  void SaveAndNotify();
  bool AreBossesOutdated() const;
  void ReplaceBosses();
  void PayUnclaimedRewards();
  void Escape(InvasionPortalsBossInfo& boss);
  void UnlockNext();
  InvasionPortalsBossInfo* BossOf(const config::InvasionPortalsLocation& fight);
  InvasionPortalsBossInfo& At(int boss) { return bosses.at(static_cast<size_t>(boss)); }

  Player& account;
  Character& hero;
  const config::StuffTables& stuff;
  model::LootManager& loot;
  save::InvasionPortals& record;  // what the save contains
  std::vector<InvasionPortalsBossInfo> bosses;
};

}  // namespace model
