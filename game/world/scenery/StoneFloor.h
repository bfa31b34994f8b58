#pragma once
#include "engine/render/shapes/Mesh.h"
#include "game/world/scenery/StonePalette.h"

namespace world {

// Builds the floor of a room, which consists of slabs with gaps between them.
class StoneFloor {
 public:
  explicit StoneFloor(config::Theme theme) : colours(PaletteOf(theme)) {}

  engine::Mesh Slabs(int variant) const;                // of one cell; the variants differ only in how they are laid
  engine::Mesh Ground(float width, float depth) const;  // shows in the gaps; may cover any number of cells

 private:
  const StonePalette& colours;
};

}  // namespace world
