#pragma once
#include "game/model/items/ItemFactory.h"

namespace model {

// The hero who finds something. Gear is made for them, and some heroes find more.
struct LootRecipient {
  model::Wearer Wearer;
  int Level = 1;
  float GearMultiplier = 1, GoldMultiplier = 1, ExperienceMultiplier = 1;
};

}  // namespace model
