#pragma once
#include "engine/core/Record.h"
#include "game/world/rooms/Cell.h"

namespace world {

// The shape of a stair, seen from above. Walls and cliffs have the same three shapes: one side is higher than the
// other, and they are straight or go around a corner.
//
//   Straight    Concave   Convex
//    1 1 1      1 1 1     0 0 0      S  the stair
//    / S /      / S 1     / S 0      /  straight stairs beside it
//    0 0 0      0 / 1     1 / 0      0  the lower floor
//                                    1  the upper floor
enum class BarrierType { Straight, Concave, Convex };

// How the ground rises within one cell of a room: by a stair, by half a bridge, or not at all.
//
// A stair leads from one floor level to the next. A bridge leads over a river to the next room. Each room has one half
// of it, which rises from the bank to the edge of the room, where the other half begins.
struct StairInfo {
  // What is in the cell.
  enum class State {
    None,          // neither a stair nor a bridge
    StairToBuild,  // only while tools/rooms builds the room: a stair whose steps aren't in the room's model yet
    Stair,
    Bridge,  // this room's half of one
  };

  BarrierType type{};         // only for stairs
  engine::Vector2 direction;  // uphill, for stairs and bridges; diagonal at the corner of a stair
  State state{};
  float height = 0;  // of a stair's lower end; a bridge begins at the floor level of its cell

  bool IsStair() const { return state == State::StairToBuild || state == State::Stair; }
  bool IsCorner() const { return type != BarrierType::Straight; }

  // How far the ground is above the lower end of the stair or bridge; 0 if there is neither. `point` is the position in
  // the cell: (0, 0) is its southwest corner, and (1, 1) its northeast corner.
  float RiseAt(engine::Vector2 point) const;
  // The same for a bridge. `share` is how far across the cell the point is: 0 at the bank, 1 at the edge of the room.
  static float RiseOfBridge(float share);

  // Whether this side of the cell is the left or right of a straight stair. Creatures can only enter and leave a stair
  // at its lower and upper ends.
  bool IsClosedTowards(Direction side) const;

  MEMBERS(type, direction, state, height)
};

}  // namespace world
