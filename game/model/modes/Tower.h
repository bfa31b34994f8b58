#pragma once
#include "game/model/loot/LootRules.h"
#include "game/model/modes/EntryTokens.h"

namespace config {
struct TowerLocation;
}

namespace model {

namespace save {
struct Tower;
}

// A hero's progress in the tower. Floors count from 0.
//
// The hero climbs floor by floor. Each floor that they clear pays immediately and takes them to the next one. For a
// token, the hero can return to the bottom and climb again.
//
// The tower remembers the highest floor that the hero has ever reached. After a return to the bottom, the player can
// watch a video to take the hero straight back there. The hero then gets the rewards of all floors below it. This is
// called a blitz.
class Tower {
 public:
  static constexpr int FirstLevel() { return 30; }  // hero level of the lesson that unlocks it

  Tower(Account& account, model::LootRules& loot);

  int TowerTokens() { return tokens.Tokens(); }
  engine::TimeSpan TimeToMoreTokens() { return tokens.TimeToMore(); }

  int NextFloorIndex() const;                      // the floor to clear now; above the top floor once that is cleared
  const config::TowerLocation* NextFloor() const;  // null once the top floor is cleared
  int HighestFloorIndex() const;                   // the highest floor that the hero has ever reached
  void GoToFloor(int index);                       // as if the hero had just cleared the floors below it

  // Gives the hero the floor's reward, and returns it for display. If the hero has returned to the bottom or skipped
  // the floor while they were fighting, there is none.
  Loot OnFloorCleared(const config::TowerLocation& floor, const LootRecipient& recipient);

  bool CanBlitz() const { return NextFloorIndex() < HighestFloorIndex(); }
  Loot DoBlitz(const LootRecipient& recipient);  // gives the hero the rewards, and returns them for display

  void DoReset();  // back to the bottom; the caller checks that there is a token

 private:
  int TopFloorIndex() const;
  Loot RewardOf(const config::TowerLocation& floor, const LootRecipient& recipient) const;

  Account& account;
  Hero& hero;
  const config::Tables& tables;
  model::LootRules& loot;
  save::Tower& progress;
  EntryTokens tokens;
};

}  // namespace model
