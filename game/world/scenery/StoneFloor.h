#pragma once
#include "engine/render/shapes/Mesh.h"
#include "game/world/rooms/RoomGrid.h"
#include "game/world/scenery/StonePalette.h"

namespace world {

// Builds the floors and stairs of a room, one piece per cell. The variants of a piece differ only in how their stones
// are laid.
class StoneFloor {
 public:
  explicit StoneFloor(config::LevelClass theme) : colours(PaletteOf(theme)) {}

  engine::Mesh Slabs(int variant) const;
  engine::Mesh Ground(float width, float depth) const;  // shows between the slabs; may cover any number of cells

  // A stair leads from y = 0 up to the next floor level. Its type depends on the cells around it. Seen from above, with
  // north (+z) at the top:
  //
  //   Straight    Concave   Convex
  //    1 1 1      1 1 1     0 0 0      S  the piece
  //    / S /      / S 1     / S 0      /  other cells of the same stair
  //    0 0 0      0 / 1     1 / 0      0  lower floor
  //                                    1  upper floor
  //
  // A convex stair also fills the two other stair cells that it touches. They need no piece of their own.
  engine::Mesh Stair(BarrierType type, int variant) const;

 private:
  const StonePalette& colours;
};

}  // namespace world
