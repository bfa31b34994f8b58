#pragma once
#include <array>
#include <utility>

namespace config {

// Balance values that are built into the game instead of the configuration.
struct GameConstants {
  // Weights for the level of dropped items, by offset from the hero's level.
  static constexpr std::array<std::pair<int, float>, 5> itemDropWeightByLevelOffset{
      {{-2, 1.0f}, {-1, 2.0f}, {0, 4.0f}, {1, 2.0f}, {2, 1.0f}}};
};

}  // namespace config
