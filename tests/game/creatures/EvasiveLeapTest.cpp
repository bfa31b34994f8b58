/*
 * Checks the landing point of a leap that evades: straight ahead if that's free, otherwise in the
 * nearest free direction, and on the spot if there is none. The obstacles are plain polygons, so
 * no room or creature is needed.
 */
#include "game/creatures/EvasiveLeap.h"

#include <gtest/gtest.h>

#include <cmath>

using engine::Vector2;

namespace {

world::ObstacleArea Box(Vector2 min, Vector2 max) {
  // The corners go round the box in order, starting from min.
  return {min, {max.x, min.y}, max, {min.x, max.y}};
}

}  // namespace

// The creature leaps 6 units from the origin, towards an enemy on its right.
TEST(EvasiveLeapTest, LandsInTheNextFreeDirection) {
  constexpr float range = 6;
  // The wall ends at y = 1, so the landing point slides along the circle of radius 6 to (5.92, 1).
  // The way there still crosses the wall; only the landing must be free.
  const world::ObstacleArea right = Box({4, -20}, {9, 1}), all = Box({-9, -9}, {9, 9}), farAway = Box({30, 0}, {31, 1}),
                            aroundTheCreature = Box({-1, -1}, {1, 1});
  const struct {
    const char* why;
    std::vector<world::ObstacleArea> obstacles;
    Vector2 landing;
  } cases[] = {
      {"nothing is in the way", {farAway}, {range, 0}},
      {"a wall", {right}, {std::sqrt(range * range - 1), 1}},
      {"an obstacle that the creature already touches", {aroundTheCreature}, {range, 0}},
      {"no direction is free", {all}, {}},
  };
  engine::Random random(1);
  for (const auto& c : cases) {
    const Vector2 landing = creatures::FindEvasiveLanding({}, range, c.obstacles, Vector2{3, 0}, random);
    EXPECT_LT(engine::Distance(landing, c.landing), 0.01f) << c.why;
  }
}

TEST(EvasiveLeapTest, DirectionIsRandomWithoutAnEnemy) {
  const std::vector<world::ObstacleArea> obstacles{Box({-20, -20}, {20, 0})};
  engine::Random random(1);
  // The generator is captured by reference, so the second leap continues its sequence instead of
  // repeating the first direction.
  const auto leap = [&] { return creatures::FindEvasiveLanding({0, 1}, 6, obstacles, {}, random); };
  const Vector2 first = leap(), second = leap();
  EXPECT_NE(first, second);
  EXPECT_GE(std::min(first.y, second.y), -0.01f);
}
