#pragma once
#include "engine/core/Event.h"
#include "game/model/loot/LootManager.h"
#include "game/model/modes/TokenManager.h"

namespace model {

namespace save {
struct Tower;
}

// How far a hero has come in the tower. A floor that is cleared in time pays at once and opens the one above. A token
// lets him begin again at the bottom; a video then takes him past all floors that he has cleared before. Floors count
// from 0.
class Tower {
 public:
  static constexpr int FirstLevel() { return 30; }  // of the hero, from which it is open

  Tower(Player& account, model::LootManager& loot);

  int TowerTokens() { return tokens.Tokens(); }
  engine::TimeSpan TimeToMoreTokens() { return tokens.TimeToMore(); }
  int MaxUnlockedFloorIndex() const;
  int MaxCompletedFloorIndex() const;  // since he began; -1 for none
  void SetMaxCompletedFloorIndex(int value);
  const config::TowerLocation* NextFloor() const;  // none above the top

  // They answer what was won, and the hero has it already. A floor that he has meanwhile passed, or lost with a new
  // beginning, brings nothing.
  Loot OnFloorCleared(const config::TowerLocation& floor, const Finder& finder);
  bool CanBlitz() const { return MaxCompletedFloorIndex() + 1 < MaxUnlockedFloorIndex(); }
  Loot DoBlitz(const Finder& finder);

  void DoReset();  // the caller has checked that there is a token

  engine::Event<> OnChanged;

 private:
  Loot RewardOf(const config::TowerLocation& floor, const Finder& finder) const;
  void Changed();

  Player& account;
  Character& hero;
  const config::StuffTables& stuff;
  model::LootManager& loot;
  save::Tower& progress;
  TokenManager tokens;
};

}  // namespace model
