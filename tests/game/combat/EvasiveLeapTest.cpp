/*
 * Checks where an evasive leap lands when obstacles block the way. With an enemy the preferred
 * direction is known and the landing can be calculated; without one it comes from the random
 * generator, so only its limits are checked.
 */
#include "game/combat/EvasiveLeap.h"

#include <gtest/gtest.h>

#include <cmath>

using engine::Vector2;

namespace {

// The corners go around the box in order, because the area is an outline and not a pair of
// opposite corners.
world::ObstacleArea Box(Vector2 min, Vector2 max) {
  return {min, {max.x, min.y}, max, {min.x, max.y}};
}

}  // namespace

// The creature leaps 6 units from the origin, towards an enemy on its right.
TEST(EvasiveLeapTest, LandsInTheNextFreeDirection) {
  constexpr float range = 6, bodyRadius = 0.5f;
  const world::ObstacleArea right = Box({4, -20}, {9, 1}), all = Box({-9, -9}, {9, 9}), farAway = Box({30, 0}, {31, 1});
  // A leap to (6, 0) would end in the wall. The nearest free landing is above its edge at y = 1,
  // at a distance of the body's radius, and still 6 units away: x is the root of 36 - 2.25.
  const float besideTheWall = 1 + bodyRadius;
  const struct {
    const char* why;
    std::vector<world::ObstacleArea> obstacles;
    Vector2 landing;
  } cases[] = {
      {"nothing is in the way", {farAway}, {range, 0}},
      {"a wall", {right}, {std::sqrt(range * range - besideTheWall * besideTheWall), besideTheWall}},
      {"no direction is free", {all}, {}},
  };
  engine::Random random(1);
  for (const auto& c : cases) {
    const combat::EvasiveLeap leap{.from = {}, .range = range, .bodyRadius = bodyRadius, .obstacles = c.obstacles};
    EXPECT_LT(engine::Distance(leap.FindLanding(Vector2{3, 0}, random), c.landing), 0.01f) << c.why;
  }
}

TEST(EvasiveLeapTest, DirectionIsRandomWithoutAnEnemy) {
  const std::vector<world::ObstacleArea> obstacles{Box({-20, -20}, {20, 0})};
  const combat::EvasiveLeap leap{.from = {0, 1}, .range = 6, .bodyRadius = 0.5f, .obstacles = obstacles};
  engine::Random random(1);
  const Vector2 first = leap.FindLanding({}, random), second = leap.FindLanding({}, random);
  EXPECT_NE(first, second);
  // The ground ends at y = 0, so the body's centre has to stay 0.5 above it. The limit leaves 0.01
  // for rounding.
  EXPECT_GE(std::min(first.y, second.y), 0.49f);
}
