#pragma once
#include <vector>

#include "game/config/MonsterType.h"
#include "game/model/loot/LootRules.h"

namespace config {
struct TowerLocation;
}

namespace model {

// Rewards for a boss or a tower floor, for display. The hero already has them.
struct VictoryReward {
  int Experience = 0;
  model::Loot Loot;
};

// The loot of a run, and the monster groups on a tower floor.
class RunLoot {
 public:
  RunLoot(const config::Tables& tables, engine::Random& random) : LootRules(tables, random) {}

  model::LootRules LootRules;
  model::VictoryReward VictoryReward;  // of the current fight, until shown

  // The monsters of a floor, dealt out in turn to this many groups and listed group by group.
  static std::vector<config::MonsterType> GetGroupsOfMonstersForTower(const config::TowerLocation& floor, int groups);
};

}  // namespace model
