#pragma once
#include "engine/core/Vector.h"

namespace world {

// The directions from a cell to its eight neighbours, seen from above: north is +y on the floor plane. The values are
// flags, so a diagonal is the sum of two sides.
enum class Direction {
  North = 1,
  East = 2,
  NorthEast = 3,
  South = 4,
  SouthEast = 6,
  West = 8,
  NorthWest = 9,
  SouthWest = 12
};

// Turns clockwise by `count` quarter turns (0 or more). Each moves the flags up by one bit, from West back to North.
constexpr Direction Turned(Direction direction, int count) {
  const int sides = static_cast<int>(direction) << count % 4;
  return static_cast<Direction>((sides | sides >> 4) & 15);
}

// A cell of a room: its column, counted from the west, and its row, counted from the south.
struct Cell {
  int x = 0, y = 0;
  auto operator<=>(const Cell&) const = default;

  constexpr Cell Towards(Direction direction) const {
    const auto includes = [direction](Direction side) {
      return (static_cast<int>(direction) & static_cast<int>(side)) != 0 ? 1 : 0;
    };
    return {x + includes(Direction::East) - includes(Direction::West),
            y + includes(Direction::North) - includes(Direction::South)};
  }
};

constexpr engine::Vector2 ToVector(Direction direction) {
  const Cell step = Cell{}.Towards(direction);
  return engine::Vector2(step.x, step.y);
}

}  // namespace world
