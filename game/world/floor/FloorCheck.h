#pragma once
#include "game/world/floor/FloorPlan.h"

namespace world {

// Walks along the main path of a floor, from room to room, and returns their names, each with the room's rotation in
// quarter turns. Throws if no room fits any more, or if two rooms that exist at the same time overlap.
//
// The path turns back several hundred rooms from the start. By default, the walk goes further than that.
std::string WalkFloor(const FloorPlan::Rooms& rooms, std::shared_ptr<const RoomFile> minimalRoom, int seed,
                      int length = 500);

// Walks along the floors of the first seeds. Throws for the first one that fails.
void CheckFloors(const FloorPlan::Rooms& rooms, std::shared_ptr<const RoomFile> minimalRoom, int seeds = 1000);

}  // namespace world
