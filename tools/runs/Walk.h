#pragma once
#include <cstdint>

#include "engine/core/Vector.h"

namespace world {
class Room;
}

namespace runs {

bool IsInWall(const world::Room& room, engine::Vector3 position);

struct WalkResult {
  int rooms = 0;
  float longestStop = 0;      // seconds
  float farthestOffMesh = 0;  // metres
  uint64_t pathHash = 0;      // hash of the path, to compare two walks
};

// Lets the hero walk through a dungeon on their own for some seconds. Throws if they stop for too long, leave the
// navigation mesh or go through a wall.
WalkResult Walk(int seed, int dungeon, double seconds);

}  // namespace runs
