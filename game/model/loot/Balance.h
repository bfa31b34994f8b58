#pragma once
#include <vector>

#include "game/model/loot/LootManager.h"

namespace model {

// What a boss or a floor of the tower has brought the hero, who has it already.
struct Spoils {
  int Experience = 0;
  Loot Treasure;
};

// What a run brings, and how many are met in it.
class Balance {
 public:
  Balance(const config::StuffTables& stuff, engine::Random& random) : LootManager(stuff, random) {}

  model::LootManager LootManager;
  model::Spoils Spoils;  // of this fight, until they are shown

  // The monsters of a floor, dealt out in turn to so many groups, and group after group.
  static std::vector<config::MonsterType> GetGroupsOfMonstersForTower(const config::TowerLocation& floor, int groups);
};

}  // namespace model
