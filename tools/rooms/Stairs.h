#pragma once
#include "tools/rooms/Blueprint.h"

namespace rooms {

// Determines in which direction each stair cell leads up, from which height, and whether it turns a corner. Throws if a
// stair doesn't connect two floors that are one level apart. Stairs covered by the steps of a corner are marked as
// spawned.
void BuildStairs(const Blueprint& blueprint, world::RoomGrid& grid);

}  // namespace rooms
