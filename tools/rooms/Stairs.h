#pragma once
#include "tools/rooms/Blueprint.h"

namespace rooms {

// Finds out for each stair cell which way it goes up, from which height, and whether it turns a corner. A stair that
// doesn't join two floors one level apart is an error. Those that a corner's steps cover are marked as spawned.
void BuildStairs(const Blueprint& blueprint, world::RoomGrid& grid);

}  // namespace rooms
