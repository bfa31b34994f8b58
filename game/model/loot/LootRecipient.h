#pragma once
#include "game/model/items/ItemFactory.h"

namespace model {

// The hero who finds something. Gear is made for them, and some heroes find more.
struct LootRecipient {
  Wearer wearer;
  int level = 1;
  float gearMultiplier = 1, goldMultiplier = 1, experienceMultiplier = 1;
};

}  // namespace model
