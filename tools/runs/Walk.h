#pragma once
#include <cstdint>

namespace runs {

struct Walked {
  int rooms = 0;
  float longestStop = 0;  // seconds
  float farthestOff = 0;  // from the mesh
  uint64_t way = 0;       // the same for the same steps
};

// The hero walks through a dungeon by himself, for so many seconds. An error if he stands about, leaves the ground or
// goes through a wall.
Walked Walk(int seed, int dungeon, double seconds);

}  // namespace runs
