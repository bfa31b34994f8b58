#pragma once
#include "game/world/floor/FloorPlan.h"

namespace world {

// Simulates a walk along the main path and returns the names of its rooms, each with its rotation in quarter turns.
// Throws if the path gets stuck, or if two rooms that exist at the same time overlap.
std::string WalkFloor(const FloorPlan::Rooms& rooms, std::shared_ptr<const RoomFile> minimalRoom, int seed,
                      int length = 500);  // far enough for the path to turn back

// Checks that a set of rooms yields a floor for every seed. Throws for the first seed that fails.
void CheckFloors(const FloorPlan::Rooms& rooms, std::shared_ptr<const RoomFile> minimalRoom, int seeds = 1000);

}  // namespace world
