#pragma once
#include "engine/render/shapes/Mesh.h"
#include "game/config/Theme.h"
#include "game/world/rooms/StairInfo.h"

namespace world {

// A piece of a stair, which leads from y = 0 up to the next floor level. Seen from above, with north (+z) at the top:
//
//   Straight    Concave   Convex
//    # # #      # # #     . . .      S  the piece; its origin is in the middle of each drawing
//    / S /      / S #     S S .      /  the next pieces of the same stair
//    . . .      . / #     # S .      #  the upper floor
//                                    .  the lower floor
//
// A convex piece fills three cells, and the others only one.
engine::Mesh StoneStair(config::Theme theme, BarrierType type, int variant);

}  // namespace world
