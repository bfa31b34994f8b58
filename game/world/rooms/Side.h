#pragma once
#include "engine/core/Vector.h"

namespace world {

// The sides of a room, seen from above: north is +y on the floor plane, which is +z in the world.
enum class Side { North, East, South, West };

constexpr Side OppositeSide(Side side) {
  return static_cast<Side>((static_cast<int>(side) + 2) % 4);
}
// Turns clockwise by `count` quarter turns (0 or more).
constexpr Side RotateSide(Side side, int count) {
  return static_cast<Side>((static_cast<int>(side) + count) % 4);
}
constexpr engine::Vector2 SideToDir(Side side) {
  constexpr engine::Vector2 directions[] = {{0, 1}, {1, 0}, {0, -1}, {-1, 0}};
  return directions[static_cast<int>(side)];
}
// Turns clockwise by `count` quarter turns, seen from above.
constexpr engine::Vector2 Turned(engine::Vector2 vector, int count) {
  for (int i = 0; i < count; ++i) vector = {vector.y, -vector.x};
  return vector;
}

}  // namespace world
