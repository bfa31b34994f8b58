#pragma once
#include <array>

#include "engine/core/Colour.h"
#include "game/config/LevelClass.h"

namespace world {

// The stone colours of a level theme.
struct StonePalette {
  std::array<engine::Colour, 4> floor, wall;
  engine::Colour gap, rock, trim;
};

const StonePalette& PaletteOf(config::LevelClass theme);  // throws for a theme without stone rooms

}  // namespace world
