#pragma once
#include <array>

#include "engine/core/Colour.h"
#include "game/config/Theme.h"

namespace world {

// The stone colours of a theme.
struct StonePalette {
  std::array<engine::Colour, 4> floor, wall;
  engine::Colour gap;   // between the slabs of a floor
  engine::Colour rock;  // between the blocks of a wall
  engine::Colour trim;  // along the foot of walls and the edge of cliffs
};

const StonePalette& PaletteOf(config::Theme theme);  // throws for a theme without stone rooms

}  // namespace world
