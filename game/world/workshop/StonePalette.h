#pragma once
#include <array>

#include "engine/core/Colour.h"
#include "game/config/LevelClass.h"

namespace world {

// The colours of stone in one kind of location.
struct StonePalette {
  std::array<engine::Colour, 4> floor, wall;
  engine::Colour gap, rock, trim;
};

const StonePalette& PaletteOf(config::LevelClass theme);  // an error for a kind without rooms of stone

}  // namespace world
