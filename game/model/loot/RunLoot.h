#pragma once
#include "game/model/loot/LootRules.h"

namespace model {

// Rewards for a boss or a tower floor, for display. The hero already has them.
struct VictoryReward {
  int experience = 0;
  Loot loot;
};

// Decides on the loot of a run, and remembers what the player has yet to see of it.
struct RunLoot {
  RunLoot(const config::Tables& tables, engine::Random& random) : lootRules(tables, random) {}

  LootRules lootRules;
  VictoryReward victoryReward;  // of the current fight, until shown
};

}  // namespace model
