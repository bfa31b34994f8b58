#pragma once
#include "game/world/floorplan/FloorPlan.h"

namespace world {

// Walks along the main path of a dungeon as a hero would, and returns the names of its rooms, each with the room's
// rotation in quarter turns: "sewers_room_tee_1:3 sewers_room_corner_2:0 ...". Throws if no room fits any more, or if
// two rooms that exist at the same time overlap.
//
// `length` is the number of rooms. After several hundred, the path turns back south, so the default goes beyond that.
std::string WalkMainPath(const FloorPlan::Rooms& rooms, std::shared_ptr<const RoomFile> smallestBranch, int seed,
                         int length = 500);

// Walks through the dungeons of the first seeds. Throws for the first one that fails.
void CheckFloorPlans(const FloorPlan::Rooms& rooms, std::shared_ptr<const RoomFile> smallestBranch, int seeds = 1000);

}  // namespace world
