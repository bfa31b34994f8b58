#include "game/creatures/monsters/AttackCircle.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Vector.h"

namespace creatures {

namespace {

constexpr float searchStep = 10;

// The angle between two directions, from 0 to 180. They are at most a few turns apart, so this is faster than
// std::remainder, and gives exactly the same result.
float AngleBetween(float direction, float other) {
  float angle = std::abs(direction - other);
  while (angle > 180) angle = std::abs(angle - 360);
  return angle;
}

}  // namespace

Way Opposite(Way way) {
  return way == Way::Clockwise ? Way::CounterClockwise : Way::Clockwise;
}

float Sign(Way way) {
  return way == Way::Clockwise ? -1.0f : 1.0f;
}

AttackCircle::AttackCircle(std::vector<Monster> newMonsters) : monsters(std::move(newMonsters)) {
  if (IsFull()) spacing = 0;  // now only the touching angles count
}

bool AttackCircle::IsFree(float direction) const {
  return std::ranges::none_of(monsters, [&](const Monster& monster) {
    return AngleBetween(direction, monster.direction) < std::max(spacing, monster.touchingAngle);
  });
}

bool AttackCircle::IsFull() const {
  for (float direction = 0; direction < 360; direction += searchStep) {
    if (IsFree(direction)) return false;
  }
  return true;
}

float AttackCircle::AngleToGap(float direction, Way way) const {
  for (float angle = searchStep; angle <= 180; angle += searchStep) {
    if (IsFree(direction + Sign(way) * angle)) return angle;
  }
  return noGap;
}

// The hero and the two monsters form a triangle with two equal sides, whose base is the sum of the radii.
float TouchingAngle(float radius, float otherRadius, float distance) {
  const float halfBase = (radius + otherRadius) / 2;
  const float halfAngle = std::asin(std::min(halfBase / std::max(distance, 0.1f), 1.0f));
  return 2 * halfAngle / engine::degreesToRadians;
}

}  // namespace creatures
