/*
 * Turns a 64-bit state into random numbers: Draw produces raw bits, NextDouble scales them to a
 * fraction, and the ranges and shapes build on that.
 */
#include "engine/core/Random.h"

#include <algorithm>
#include <stdexcept>

namespace engine {

// The SplitMix64 generator.
uint64_t Random::Draw() {
  state += 0x9E3779B97F4A7C15;
  uint64_t z = state;
  z = (z ^ z >> 30) * 0xBF58476D1CE4E5B9;
  z = (z ^ z >> 27) * 0x94D049BB133111EB;
  return z ^ z >> 31;
}

double Random::NextDouble() {
  // The upper 53 bits fit a double exactly, so the largest result is 1 - 2^-53.
  return static_cast<double>(Draw() >> 11) * 0x1p-53;
}

float Random::NextFloat() {
  // The largest doubles below 1 would round up to 1.
  return std::min(static_cast<float>(NextDouble()), 0x1.fffffep-1f);
}

int Random::Next(int end) {
  return Next(0, end);
}

int Random::Next(int begin, int end) {
  if (end < begin) throw std::out_of_range("The end of a random range is less than its beginning");
  // With 2 and 5, a fraction of 0.5 gives 2 + 1 = 3. An empty range returns `begin`.
  return begin + static_cast<int>(NextDouble() * (static_cast<double>(end) - begin));
}

Vector3 Random::InsideSphere() {
  while (true) {
    const Vector3 point{Range(-1, 1), Range(-1, 1), Range(-1, 1)};
    // Points in the corners of the cube are drawn again, so the number of draws varies.
    if (LengthSquared(point) <= 1) return point;
  }
}

Vector2 Random::InsideCircle() {
  while (true) {
    const Vector2 point{Range(-1, 1), Range(-1, 1)};
    if (LengthSquared(point) <= 1) return point;
  }
}

Random& Random::Shared() {
  static Random random(1);
  return random;
}

Random& Random::Cosmetic() {
  static Random random(2);
  return random;
}

void Random::Seed(int seed) {
  Shared() = Random(seed);
  Cosmetic() = Random(seed ^ 0x5EE4);
}

}  // namespace engine
