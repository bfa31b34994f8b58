#include "game/creatures/monsters/AttackCircle.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Vector.h"

namespace creatures {

namespace {

constexpr float searchStep = 10;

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
    const float angle = std::abs(std::remainder(direction - monster.direction, 360.0f));
    return angle < std::max(spacing, monster.touchingAngle);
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
