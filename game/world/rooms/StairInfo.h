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

// How the ground rises within one cell of a room. Stairs lead from one floor level to the next. Bridges lead out of the
// room: each rises from the bank of a river to the edge of the room, and its other half is in the next room.
struct StairInfo {
  enum class State {
    None,          // neither a stair nor a bridge
    StairToBuild,  // only while tools/rooms builds the room: a stair whose steps aren't in the room's model yet
    Stair,
    Bridge,
  };

  BarrierType type{};         // of a stair
  engine::Vector2 direction;  // uphill; diagonal at a corner
  State state{};
  float height = 0;  // of a stair's lower end

  bool IsStair() const { return state == State::StairToBuild || state == State::Stair; }
  bool IsCorner() const { return type != BarrierType::Straight; }

  // How far the ground is above the lower end of the stair or bridge; 0 if there is neither. `point` is the position in
  // the cell: (0, 0) is its southwest corner, and (1, 1) its northeast corner.
  float RiseAt(engine::Vector2 point) const;
  // The same for a bridge. `share` is how far across the cell it has got: 0 at the bank, 1 at the edge of the room.
  static float RiseOfBridge(float share);

  // Stairs can only be entered and left at their lower and upper ends, not from the left or right. `side` is one of the
  // four sides of the cell.
  bool IsClosedTowards(Direction side) const;

  MEMBERS(type, direction, state, height)
};

}  // namespace world
