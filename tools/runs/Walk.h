#pragma once
#include <cstdint>

namespace runs {

struct Walked {
  int rooms = 0;
  float longestStop = 0;  // seconds
  float farthestOff = 0;  // metres from the navigation mesh
  uint64_t way = 0;       // hash of the path, to compare two walks
};

// Lets the hero walk through a dungeon on their own for some seconds. Throws if they stop for too long, leave the
// navigation mesh or go through a wall.
Walked Walk(int seed, int dungeon, double seconds);

}  // namespace runs
