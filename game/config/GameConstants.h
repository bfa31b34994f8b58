#pragma once
#include <array>
#include <utility>

#include "game/config/Parameters.h"

namespace config {

// Numbers that are the game's own and no part of the configuration.
struct GameConstants {
  // How often loot is of a level so far from the hero's.
  static constexpr std::array<std::pair<int, float>, 5> itemDropWeightByLevelOffset{
      {{-2, 1.0f}, {-1, 2.0f}, {0, 4.0f}, {1, 2.0f}, {2, 1.0f}}};

  static float GetAttributePowerMultiplier(AttributeEnum type);  // what a point is worth in the power of gear
};

}  // namespace config
