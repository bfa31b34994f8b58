#include "game/foundation/Paths.h"

using engine::Vector2;
using foundation::GetPathOffsetPoint;

TEST(Paths, AreWalkedAlongAroundCorners) {
  const std::vector<Vector2> path{{0, 0}, {4, 0}, {4, 4}};
  const struct {
    float offset;
    Vector2 point;
    size_t waypoint;
  } cases[] = {{0, {1, 0}, 1}, {2, {3, 0}, 1}, {5, {4, 2}, 2}, {50, {4, 4}, 2}};
  for (const auto& c : cases) {
    const auto [point, waypoint] = GetPathOffsetPoint(path, {1, 0}, 1, c.offset);
    EXPECT_EQ(point, c.point) << c.offset;
    EXPECT_EQ(waypoint, c.waypoint) << c.offset;
  }
  EXPECT_EQ(GetPathOffsetPoint(path, {1, 0}, 7, 2), std::pair(Vector2(1, 0), size_t{7}));
}
