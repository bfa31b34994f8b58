#pragma once
#include "engine/core/Event.h"
#include "game/model/loot/LootManager.h"
#include "game/model/modes/TokenManager.h"

namespace model {

namespace save {
struct Tower;
}

// A hero's progress in the tower. Floors count from 0.
//
// The hero climbs floor by floor. Each completed floor pays immediately and unlocks the next one. For a token, the hero
// can return to the bottom and climb again. If the player watches a video, the hero then skips all floors below the
// highest one that they have ever reached, and gets their rewards. This is called a blitz.
class Tower {
 public:
  static constexpr int FirstLevel() { return 30; }  // hero level that unlocks it

  Tower(Player& account, model::LootManager& loot);

  int TowerTokens() { return tokens.Tokens(); }
  engine::TimeSpan TimeToMoreTokens() { return tokens.TimeToMore(); }
  const config::TowerLocation* NextFloor() const;  // the one to clear now; null above the top
  int MaxCompletedFloorIndex() const;              // the one below it; -1 at the bottom
  int MaxUnlockedFloorIndex() const;               // the highest floor that the hero has ever reached
  void SetMaxCompletedFloorIndex(int value);       // also unlocks the next floor

  // Gives the hero the floor's reward, and returns it for display. If the hero has returned to the bottom or skipped
  // the floor while they were fighting, there is none.
  Loot OnFloorCleared(const config::TowerLocation& floor, const LootRecipient& recipient);

  bool CanBlitz() const { return NextFloorIndex() < MaxUnlockedFloorIndex(); }
  Loot DoBlitz(const LootRecipient& recipient);  // gives the hero the rewards, and returns them for display

  void DoReset();  // back to the bottom; the caller checks that there is a token

  engine::Event<> OnChanged;

 private:
  int NextFloorIndex() const { return MaxCompletedFloorIndex() + 1; }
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
