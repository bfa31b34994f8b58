/*
 * Checks three operations on paths given as lists of points: walking a distance along one,
 * dropping points that hardly matter, and rounding corners. Each also gets an input too short or
 * out of range, which comes back unchanged.
 */
#include "game/foundation/Paths.h"

using engine::Vector2;
using engine::Vector3;
using foundation::GetPathOffsetPoint;

TEST(PathsTest, OffsetPointFollowsThePathAroundCorners) {
  const std::vector<Vector2> path{{0, 0}, {4, 0}, {4, 4}};
  // The start (1, 0) is on the way to waypoint 1. An offset of 5 uses 3 up to the corner and 2
  // beyond it, which gives (4, 2) and waypoint 2. An offset of 50 stops at the end of the path.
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
  // Waypoint 7 doesn't exist in this path.
  EXPECT_EQ(GetPathOffsetPoint(path, {1, 0}, 7, 2), std::pair(Vector2(1, 0), size_t{7}));
}

TEST(PathsTest, SimplificationRemovesPointsNearTheLine) {
  using foundation::SimplifyPathDouglasPeucker;
  // The bump is 0.1 away from the line between its neighbours, so a tolerance of 0.2 drops it and
  // 0.01 keeps it.
  const Vector3 a{0, 0, 0}, bump{2, 0, 0.1f}, corner{4, 0, 0}, end{4, 0, 4};
  EXPECT_EQ(SimplifyPathDouglasPeucker({a, bump, corner, end}, 0.2f), (std::vector{a, corner, end}));
  EXPECT_EQ(SimplifyPathDouglasPeucker({a, bump, corner, end}, 0.01f), (std::vector{a, bump, corner, end}));
  EXPECT_EQ(SimplifyPathDouglasPeucker({a}, 1), std::vector{a});
}

TEST(PathsTest, SmoothingRoundsTheCorners) {
  const std::vector<Vector3> path{{0, 0, 0}, {4, 0, 0}, {4, 0, 4}};
  constexpr float distanceFromCorner = 1, step = 0.5f;
  const auto smooth = foundation::SmoothPathBezier(path, distanceFromCorner, step);
  EXPECT_EQ(smooth.front(), path.front());
  EXPECT_EQ(smooth.back(), path.back());
  float nearest = 9;
  for (const Vector3 point : smooth) nearest = std::min(nearest, engine::Distance(point, path[1]));
  // The curve has to cut the corner without passing through it.
  EXPECT_GT(nearest, 0.3f);
  EXPECT_LT(nearest, distanceFromCorner);
  EXPECT_EQ(foundation::SmoothPathBezier({path[0], path[2]}, distanceFromCorner, step),
            (std::vector{path[0], path[2]}));
}
