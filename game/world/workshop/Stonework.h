#pragma once
#include <span>

#include "engine/render/shapes/Mesh.h"
#include "game/world/rooms/RoomGrid.h"
#include "game/world/workshop/StonePalette.h"

namespace world {

// The stones of which rooms are built. Every piece fills one cell and stands at its centre, its floor at y = 0, its
// open side towards +z; turn it with the yaw that the pattern was found at. The variants of a piece differ only in how
// their stones are laid.
class Stonework {
 public:
  static constexpr int Variants = 6;

  explicit Stonework(config::LevelClass theme) : theme(theme), colours(PaletteOf(theme)) {}

  // Of a wall cell. Straight: a face towards +z. Inner: faces towards -x and +z. Outer: the corner of a room, which
  // shows nothing but its top.
  engine::Mesh Wall(BarrierType type, int variant) const;
  engine::Mesh Rock() const;               // a wall cell without a piece: only its top
  engine::Mesh Facing(int variant) const;  // a face towards +z without a top, for further open sides
  // Raw rock on the top of a wall cell, and what lies there in such a location; in the plains it is the meadow on which
  // one walks. Nine points, row by row towards +z, say how it rises from the edges of the cell.
  // Where a fire burns, nothing large lies beside it.
  engine::Mesh Top(std::span<const engine::Vector3, 9> relief, int variant, bool hasFire = false) const;

  engine::Mesh Inside(int variant) const;  // a rough face towards +z, seen when the wall there has sunk

  // Half of a bridge, two cells wide: from the bank at -z up to its middle, where the next half goes on.
  engine::Mesh Bridge(int variant) const;

  engine::Mesh Floor(int variant) const;  // the slabs of a floor cell
  // What one sees between the slabs, lying as deep as it must below a floor at y = 0.
  engine::Mesh Ground(float width, float depth) const;

  // Of a stair cell, 0 at its lower end and one level high. Straight: up towards +z. Inner: up towards +x and +z.
  // Outer: down towards +x and +z; it also covers the cells at -x and -z.
  engine::Mesh Stair(BarrierType type, int variant) const;
  // Below the edge of a floor cell, whose floor is at y = 1: the lower floor lies on the side that is open.
  engine::Mesh Cliff(BarrierType type, int variant) const;

 private:
  config::LevelClass theme;
  const StonePalette& colours;
};

}  // namespace world
