#pragma once
#include <span>

#include "engine/render/shapes/Mesh.h"
#include "game/world/rooms/RoomGrid.h"
#include "game/world/scenery/StonePalette.h"

namespace world {

// Builds the stone pieces of a room. Every piece fills one cell and is centred on it, with its floor at y = 0 and its
// open side towards +z. The caller rotates it to match the neighbouring cells. The variants of a piece differ only in
// how their stones are laid.
class Stonework {
 public:
  static constexpr int Variants = 6;
  static constexpr float WallHeight = 4;

  explicit Stonework(config::LevelClass theme) : theme(theme), colours(PaletteOf(theme)) {}

  // A wall cell. Straight: one face, towards +z. Inner: two faces, towards -x and +z. Outer: the corner of a room, of
  // which only the top is visible.
  engine::Mesh Wall(BarrierType type, int variant) const;
  engine::Mesh Rock() const;               // a wall cell that fits none of these types: only its top shows
  engine::Mesh Facing(int variant) const;  // only a face towards +z, for additional open sides
  // The raw rock on top of a wall cell, with the litter of the level theme. In the plains, it is the meadow that
  // creatures walk on. `relief` is the shape of the surface: nine points, row by row towards +z. With a fire on top,
  // there is only small litter.
  engine::Mesh Top(std::span<const engine::Vector3, 9> relief, int variant, bool hasFire = false) const;

  engine::Mesh Inside(int variant) const;  // a rough face towards +z, visible when the next wall has sunk

  // One half of a bridge, two cells wide: from the bank at -z up to the middle, where the other half begins.
  engine::Mesh Bridge(int variant) const;

  engine::Mesh Floor(int variant) const;  // the slabs of a floor cell
  // The ground between the slabs, at the right depth below a floor at y = 0.
  engine::Mesh Ground(float width, float depth) const;

  // A stair cell, one floor level high, with its lower end at y = 0. Straight: up towards +z. Inner: up towards +x and
  // +z. Outer: down towards +x and +z; it also covers the cells at -x and -z.
  engine::Mesh Stair(BarrierType type, int variant) const;
  // The cliff below the edge of a floor cell whose floor is at y = 1. The lower floor is on its open side.
  engine::Mesh Cliff(BarrierType type, int variant) const;

 private:
  config::LevelClass theme;
  const StonePalette& colours;
};

}  // namespace world
