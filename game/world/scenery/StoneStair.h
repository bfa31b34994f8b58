#pragma once
#include "engine/render/shapes/Mesh.h"
#include "game/config/LevelClass.h"
#include "game/world/rooms/StairInfo.h"

namespace world {

// A piece of a stair, as large as a cell. It leads from y = 0 up to the next floor level. Seen from above, with north
// (+z) at the top:
//
//   Straight    Concave   Convex
//    # # #      # # #     . . .      S  the piece
//    / S /      / S #     / S .      /  the next pieces of the same stair
//    . . .      . / #     # / .      #  the upper floor
//                                    .  the lower floor
//
// A convex piece is larger: it also fills the two cells marked / beside it, which need no pieces of their own.
// The variants of a piece differ only in how its stones are laid.
engine::Mesh StoneStair(config::LevelClass theme, BarrierType type, int variant);

}  // namespace world
