#pragma once
#include <cstdint>

#include "engine/core/Vector.h"

namespace engine {

// The same seed gives the same numbers on every machine. Don't draw two of them in one expression or argument list,
// because compilers evaluate the parts in different orders. Within braces, the order is fixed.
class Random {
 public:
  explicit Random(int seed) : state(static_cast<uint64_t>(static_cast<uint32_t>(seed)) + 1) {}

  int Next() { return static_cast<int>(NextDouble() * 2147483647); }  // 0 to 2^31 - 2
  int Next(int end);                                                  // 0 to end - 1
  int Next(int begin, int end);                                       // begin to end - 1
  double NextDouble();                                                // [0, 1)
  float NextFloat();                                                  // [0, 1)

  float Range(float low, float high) { return low + (high - low) * NextFloat(); }
  Vector3 InsideSphere();  // uniformly distributed, radius 1
  Vector2 InsideCircle();

  static Random& Shared();     // shared generator that game rules may use
  static Random& Cosmetic();   // for graphics and sound only, so that these never affect the outcome of a run
  static void Seed(int seed);  // restarts both

 private:
  uint64_t Draw();

  uint64_t state;
};

}  // namespace engine
