#pragma once
#include "engine/core/Event.h"
#include "game/model/loot/LootManager.h"
#include "game/model/modes/TokenManager.h"

namespace model {

namespace save {
struct Tower;
}

// A hero's progress in the tower. Clearing a floor in time pays immediately and opens the next one. For a token, the
// hero can start again at the bottom. Watching a video then skips all floors cleared before. Floors count from 0.
class Tower {
 public:
  static constexpr int FirstLevel() { return 30; }  // hero level that unlocks it

  Tower(Player& account, model::LootManager& loot);

  int TowerTokens() { return tokens.Tokens(); }
  engine::TimeSpan TimeToMoreTokens() { return tokens.TimeToMore(); }
  int MaxUnlockedFloorIndex() const;
  int MaxCompletedFloorIndex() const;  // in the current climb; -1 if none
  void SetMaxCompletedFloorIndex(int value);
  const config::TowerLocation* NextFloor() const;  // null above the top

  // Both give the hero the reward, and return it for display. A floor begun before a blitz or reset gives nothing.
  Loot OnFloorCleared(const config::TowerLocation& floor, const LootRecipient& recipient);
  bool CanBlitz() const { return MaxCompletedFloorIndex() + 1 < MaxUnlockedFloorIndex(); }
  Loot DoBlitz(const LootRecipient& recipient);

  void DoReset();  // the caller checks that there is a token

  engine::Event<> OnChanged;

 private:
  Loot RewardOf(const config::TowerLocation& floor, const LootRecipient& recipient) const;
  void NotifyChanged();

  Player& account;
  Character& hero;
  const config::StuffTables& stuff;
  model::LootManager& loot;
  save::Tower& progress;
  TokenManager tokens;
};

}  // namespace model
