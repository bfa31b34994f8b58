#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/core/DateTime.h"
#include "game/model/loot/LootRules.h"

namespace config {
struct InvasionPortalsBossLevelsRow;
struct InvasionPortalsLocation;
}  // namespace config

namespace model {

class Hero;
namespace save {
struct InvasionPortals;
}

// One of the day's bosses, see `InvasionPortals`.
struct InvasionPortalsBossInfo {
  // Saves contain these numbers, so only add new members at the end.
  enum class BossStatus {
    Locked,     // one of the bosses before it has to be fought first
    Available,  // the hero can fight it
    Slayed,
    Escaped,  // the hero has lost; see BringBack
    InFight,  // the hero is fighting it right now
  };

  std::string id;
  int level = 0;
  const config::InvasionPortalsBossLevelsRow* levelInfo = nullptr;  // level difference to the hero
  BossStatus status{};
  Loot reward;               // set once the boss is slain
  bool rewardTaken = false;  // whether the player has claimed it

  bool HasUnclaimedReward() const { return status == BossStatus::Slayed && !reward.empty() && !rewardTaken; }
};

// Every day (UTC) brings three bosses. The hero fights them one after the other, and has one try for each. The more of
// them they defeat in a row, the better the rewards. A boss that wins escapes. If the player watches a video, the hero
// can fight it once more.
//
// The player has to claim each reward. If a new day begins in the middle of the game, the new bosses only come once
// everything is claimed. If it has begun before the start of the game, they come immediately, and unclaimed rewards are
// paid out automatically.
class InvasionPortals {
 public:
  using BossStatus = InvasionPortalsBossInfo::BossStatus;
  static constexpr int FirstLevel() { return 20; }  // hero level that unlocks them

  InvasionPortals(Account& account, model::LootRules& loot);

  // The day
  void CheckForNewDay();              // brings new bosses if they are due and no reward is unclaimed
  engine::TimeSpan LeftTime() const;  // until new bosses are due; 0 if they are
  bool HasUnseenBosses() const;       // whether new bosses have come since the player last looked at them
  void OnBossesAreSeen();

  // The bosses. Functions refer to them by their index in this list.
  const std::vector<InvasionPortalsBossInfo>& Bosses() const { return bosses; }
  int VictoryStreak() const;          // how many the hero has defeated in a row
  int LastUnlockedBossIndex() const;  // -1 if all are locked

  // Call PrepareFight when a fight begins, and then report its result. The result is ignored if other bosses have come
  // since.
  std::shared_ptr<const config::InvasionPortalsLocation> PrepareFight(int boss);
  void OnBossDefeated(const config::InvasionPortalsLocation& fight, const LootRecipient& recipient);
  void OnHeroDefeated(const config::InvasionPortalsLocation& fight);
  void BringBack(int boss);  // for another try, after it has escaped

  bool HasUnclaimedReward() const;
  Loot TakeReward(int boss);  // empty the second time

  // For developers. Makes this boss available, as if the hero had defeated those before it, and locks those after it.
  // Bosses that have escaped stay as they are, so that BringBack can be tried out.
  void SetLastUnlockedBossIndex(int value);

 private:
  void PayUnclaimedRewards();
  void ReplaceBosses();
  bool AreBossesOutdated() const;
  void Escape(InvasionPortalsBossInfo& boss);
  void UnlockNext();
  void Save();
  InvasionPortalsBossInfo* BossOf(const config::InvasionPortalsLocation& fight);
  InvasionPortalsBossInfo& At(int boss) { return bosses.at(static_cast<size_t>(boss)); }

  Account& account;
  Hero& hero;
  const config::Tables& tables;
  model::LootRules& loot;
  save::InvasionPortals& record;  // what the save contains
  std::vector<InvasionPortalsBossInfo> bosses;
};

}  // namespace model
