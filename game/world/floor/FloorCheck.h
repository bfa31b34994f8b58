#pragma once
#include "game/world/floor/FloorPlan.h"

namespace world {

// The names of the main way's rooms, each with its quarter turns, as a hero meets them who walks that far. An error if
// he gets stuck, or if two rooms overlap that stand at the same time.
std::string WalkFloor(const FloorPlan::Rooms& rooms, std::shared_ptr<const RoomFile> minimalRoom, int seed,
                      int length = 500);  // the way has turned back by then

// A set of rooms is good if every seed gives a floor. The error names the first that doesn't.
void CheckFloors(const FloorPlan::Rooms& rooms, std::shared_ptr<const RoomFile> minimalRoom, int seeds = 1000);

}  // namespace world
