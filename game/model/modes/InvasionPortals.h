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

struct InvasionPortalsBossInfo {
  enum class BossStatus { Locked, Available, Slayed, Escaped };

  std::string Id;
  int Level = 0;
  const config::InvasionPortalsBossLevelsMap* LevelInfo = nullptr;  // how far he stands from the hero
  BossStatus Status{};
  int RemainingTries = 1;
  std::vector<std::string> SkillIDs;
  Loot Reward;  // once he is slain
  bool RewardTaken = false;
};

// Each day (UTC) brings three bosses, one after the other, with one try each. Who slays one may take his reward, and
// has it at the latest when others come; it grows with each victory in a row. One who wins escapes, and comes back for
// a single fight after a video.
class InvasionPortals {
 public:
  using BossStatus = InvasionPortalsBossInfo::BossStatus;
  static constexpr int FirstLevel() { return 20; }  // of the hero, from which they are open

  InvasionPortals(Player& account, model::LootManager& loot);
  void LookAtDay();                   // another day brings other bosses
  engine::TimeSpan LeftTime() const;  // of these; none once it is over

  const std::vector<InvasionPortalsBossInfo>& Bosses() const { return bosses; }
  int VictoryStreak() const;
  int LastUnlockedBossIndex() const;  // -1 if all are locked
  void SetLastUnlockedBossIndex(int value);

  // The fight with the one who is available. It costs its try as soon as it begins.
  std::shared_ptr<const config::InvasionPortalsLocation> PrepareFight(int boss);
  void BringBack(int boss);  // who has escaped
  // How it ended. One with a boss of another day changes nothing.
  void OnBossDefeated(const config::InvasionPortalsLocation& fight, const Finder& finder);
  void OnPlayerDefeated(const config::InvasionPortalsLocation& fight);
  bool HasReward() const;     // one lies there still
  Loot TakeReward(int boss);  // nothing the second time

  foundation::ModelItem<bool> HasUnseenBosses{false, foundation::Notify::Changes};
  void OnBossesAreSeen();
  engine::Event<> OnChanged;

 private:
  bool IsOver() const;  // their day
  void BeginDay();
  void PayWhatWaits();
  void Generate();
  void Restore();
  void LetEscape(InvasionPortalsBossInfo& boss);  // if he waits without a try
  void UnlockNext();
  bool IsStillOn(const config::InvasionPortalsLocation& fight) const;
  InvasionPortalsBossInfo& At(int boss) { return bosses.at(static_cast<size_t>(boss)); }
  void Changed();

  Player& account;
  Character& hero;
  const config::StuffTables& stuff;
  model::LootManager& loot;
  save::InvasionPortals& record;
  std::vector<InvasionPortalsBossInfo> bosses;
};

}  // namespace model
