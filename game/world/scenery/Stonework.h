#pragma once
#include <span>

#include "engine/render/shapes/Mesh.h"
#include "game/world/rooms/RoomGrid.h"
#include "game/world/scenery/StonePalette.h"

namespace world {

// Builds the walls and cliffs of a room, one piece for each cell. A cliff is the edge of a floor above a lower one.
//
// The type of a piece depends on the cells around it. Seen from above, with north (+z) at the top:
//
//   Straight    Convex    Concave
//    . . .      . . .     # # .      W  the piece
//    # W #      . W #     # W #      #  more wall; for a cliff, the upper floor
//    # # #      . # #     # # #      .  the room; for a cliff, the lower floor
//
// The caller turns a piece to match its neighbours. The variants of a piece differ only in how their stones are laid.
class Stonework {
 public:
  static constexpr int variants = 6;
  static constexpr float wallHeight = 4;

  explicit Stonework(config::Theme theme) : theme(theme), colours(PaletteOf(theme)) {}

  // A wall cell of one of these types: rock, with a face of stone blocks on each side that borders the room. Its foot
  // is at y = 0.
  engine::Mesh Wall(BarrierType type, int variant) const;
  // Some wall cells match none of the types. The caller builds them from plain rock, and adds a face on each side that
  // borders the room.
  engine::Mesh Rock() const;
  engine::Mesh Face(int variant) const;  // on the north side

  // The rough side of a wall cell that has no face, because the next cell belongs to a wall as well. The player only
  // sees it when that other wall sinks into the ground, so that it doesn't hide the hero. Like Face(), it is on the
  // north side.
  engine::Mesh CutSurface(int variant) const;

  // A slightly uneven surface as large as a cell, with the litter of the theme. It covers the top of a wall. Themes
  // with rivers have no walls: there, it is the ground that creatures walk on.
  //
  // `relief` has the nine points of the surface, row by row from the south. With a fire on it, there is only small
  // litter.
  engine::Mesh Top(std::span<const engine::Vector3, 9> relief, int variant, bool hasFire = false) const;

  // The lower floor is at y = 0, and the upper one at y = 1.
  engine::Mesh Cliff(BarrierType type, int variant) const;

 private:
  engine::Mesh StraightWall(int variant) const;
  engine::Mesh ConvexWall(int variant) const;
  engine::Mesh ConcaveWall(int variant) const;

  config::Theme theme;
  const StonePalette& colours;
};

}  // namespace world
