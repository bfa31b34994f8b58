#pragma once
#include "engine/core/Random.h"

namespace model {

// What the run brings in. Nothing drops yet.
class LootManager {
 public:
  bool IsDestructibleHasLoot() { return false; }
  int GetDestructiblesGold() { return 0; }
};

}  // namespace model
