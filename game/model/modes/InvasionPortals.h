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
struct InvasionPortalsBossInfo;
}  // namespace save

// One of the day's bosses, see `InvasionPortals`.
struct InvasionPortalsBossInfo {
  enum class BossStatus { Locked, Available, Slayed, Escaped };

  std::string Id;
  int Level = 0;
  const config::InvasionPortalsBossLevelsMap* LevelInfo = nullptr;  // level difference to the hero
  BossStatus Status{};
  int RemainingTries = 1;
  std::vector<std::string> SkillIDs;
  Loot Reward;  // set once the boss is slain
  bool RewardTaken = false;
};

// Every day (UTC) brings three new bosses, to be fought one after the other with one try each. Rewards grow with each
// victory in a row. Unclaimed rewards are paid out when new bosses come. A boss that wins escapes; after watching a
// video, the hero can fight it once more.
class InvasionPortals {
 public:
  using BossStatus = InvasionPortalsBossInfo::BossStatus;
  static constexpr int FirstLevel() { return 20; }  // hero level that unlocks them

  InvasionPortals(Player& account, model::LootManager& loot);
  // Brings new bosses on a new day. While a reward is unclaimed, they wait until it's claimed or the game restarts.
  void CheckForNewDay();
  engine::TimeSpan LeftTime() const;  // until the next bosses; 0 if they are due

  const std::vector<InvasionPortalsBossInfo>& Bosses() const { return bosses; }
  int VictoryStreak() const;
  int LastUnlockedBossIndex() const;  // -1 if all are locked
  void SetLastUnlockedBossIndex(int value);

  // Starts the fight with the available boss, which uses up a try.
  std::shared_ptr<const config::InvasionPortalsLocation> PrepareFight(int boss);
  void BringBack(int boss);  // for another try, after it has escaped
  // Reports the result of a fight. Ignored if the boss has been replaced since.
  void OnBossDefeated(const config::InvasionPortalsLocation& fight, const LootRecipient& recipient);
  void OnPlayerDefeated(const config::InvasionPortalsLocation& fight);
  bool HasReward() const;     // true if one is still unclaimed
  Loot TakeReward(int boss);  // empty the second time

  foundation::ModelItem<bool> HasUnseenBosses{false, foundation::Notify::Changes};
  void OnBossesAreSeen();
  engine::Event<> OnChanged;

 private:
  bool AreBossesOutdated() const;  // true if these bosses are from another day
  void ReplaceOutdatedBosses();
  void PayUnclaimedRewards();
  void Generate();
  void Restore();
  void EscapeIfOutOfTries(InvasionPortalsBossInfo& boss);  // if it is available, but has no tries left
  void UnlockNext();
  bool IsCurrent(const config::InvasionPortalsLocation& fight) const;
  InvasionPortalsBossInfo& At(int boss) { return bosses.at(static_cast<size_t>(boss)); }
  void NotifyChanged();

  Player& account;
  Character& hero;
  const config::StuffTables& stuff;
  model::LootManager& loot;
  save::InvasionPortals& record;
  std::vector<InvasionPortalsBossInfo> bosses;
};

}  // namespace model
