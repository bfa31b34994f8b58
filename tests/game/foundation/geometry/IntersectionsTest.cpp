/*
 * Checks plane and space geometry: crossings of segments, circles and spheres, tangent points,
 * points in polygons and distances from segments. The inputs are chosen so that results can be
 * worked out by hand, and most tables name the special case in each row. Shapes that don't meet
 * give an empty result instead of an error.
 */
#include "game/foundation/geometry/Intersections.h"

#include <gtest/gtest.h>

using namespace foundation;
using engine::Vector2;
using engine::Vector3;

TEST(IntersectionsTest, SegmentIntersectsCircle) {
  // The circle has radius 1 around the origin. Points come in the order in which the segment meets
  // them. Touching gives one point and not the same one twice, and a segment without length gives
  // none, even if it lies on the circle.
  const struct {
    const char* why;
    Vector2 origin, end;
    std::vector<Vector2> points;
  } cases[] = {
      {"through it, the nearer first", {5, 0}, {-5, 0}, {{1, 0}, {-1, 0}}},
      {"out of its centre", {0, 0}, {0, 3}, {{0, 1}}},
      {"into it", {0, -3}, {0, 0.5f}, {{0, -1}}},
      {"touching", {-2, 1}, {2, 1}, {{0, 1}}},
      {"wholly inside", {-0.5f, 0}, {0.5f, 0}, {}},
      {"ending before it", {5, 0}, {2, 0}, {}},
      {"beside it", {-2, 2}, {2, 2}, {}},
      {"no segment", {1, 0}, {1, 0}, {}},
  };
  for (const auto& [why, origin, end, points] : cases) {
    const auto found = SegmentCircleIntersection(origin, end, {0, 0}, 1);
    // Copied into a vector so that number and order are compared together.
    EXPECT_EQ(std::vector(found.begin(), found.end()), points) << why;
  }
  EXPECT_EQ(SegmentSphereIntersection({0, 5, 0}, {0, 0, 0}, {0, 0, 0}, 2)[0], Vector3(0, 2, 0));
}

TEST(IntersectionsTest, CircleIntersectsCircle) {
  const auto crossings = CircleCircleIntersection({0, 0}, 5, {6, 0}, 5);
  // The crossings are halfway, at x = 3, and 4 away from the line of centres, as 3, 4 and 5 form a
  // right triangle. Left is meant looking from the first centre to the second.
  EXPECT_EQ(crossings[0], Vector2(3, 4)) << "the left one comes first";
  EXPECT_EQ(crossings[1], Vector2(3, -4));
  EXPECT_TRUE(CircleCircleIntersection({0, 0}, 1, {3, 0}, 1).Empty()) << "apart";
  EXPECT_TRUE(CircleCircleIntersection({0, 0}, 5, {1, 0}, 1).Empty()) << "one inside the other";
  // With radius 3 and distance 5 the tangent point is at x = 3 * 3 / 5 = 1.8 and y = 3 * 4 / 5 =
  // 2.4. From inside the circle there is no tangent.
  EXPECT_EQ(GetTangentPoints({0, 0}, 3, {5, 0})[0], Vector2(1.8f, 2.4f));
  EXPECT_TRUE(GetTangentPoints({0, 0}, 3, {1, 0}).Empty());
}

TEST(IntersectionsTest, SegmentIntersectsSegment) {
  // The two functions differ for a T: the shared point is found, but an end that just touches
  // doesn't count as a crossing.
  const struct {
    const char* why;
    Vector2 origin1, end1, origin2, end2;
    std::optional<Vector2> point;
    bool crosses;
  } cases[] = {
      {"an X", {0, 0}, {2, 2}, {0, 2}, {2, 0}, Vector2{1, 1}, true},
      {"a T", {0, 0}, {2, 0}, {1, 0}, {1, 2}, Vector2{1, 0}, false},
      {"too short", {0, 0}, {2, 0}, {1, 1}, {1, 2}, {}, false},
      {"parallel", {0, 0}, {2, 0}, {0, 1}, {2, 1}, {}, false},
  };
  for (const auto& [why, origin1, end1, origin2, end2, point, crosses] : cases) {
    EXPECT_EQ(SegmentSegmentIntersection2D(origin1, end1, origin2, end2), point) << why;
    EXPECT_EQ(SegmentsIntersect(origin1, end1, origin2, end2), crosses) << why;
  }
}

TEST(IntersectionsTest, PolygonIncludesOnlyItsRightAndUpperEdges) {
  const Vector2 square[] = {{0, 0}, {1, 0}, {1, 1}, {0, 1}};
  // Since the right edge counts and the left one doesn't, a point between two squares side by side
  // belongs to one of them, not to both.
  const struct {
    Vector2 point;
    bool inside;
  } cases[] = {{{0.5f, 0.5f}, true}, {{1, 0.5f}, true}, {{0, 0.5f}, false}, {{0.5f, 0}, false}, {{2, 0.5f}, false}};
  for (const auto& [point, inside] : cases) {
    EXPECT_EQ(IsPointInsidePolygon2D(square, point), inside) << point.x << " " << point.y;
  }
  EXPECT_FALSE(IsPointInsidePolygon2D({}, {0, 0}));
}

TEST(IntersectionsTest, DistanceFromASegmentIsMeasured) {
  EXPECT_FLOAT_EQ(GetDistanceBetweenSegmentAndPoint(Vector2{0, 0}, Vector2{4, 0}, Vector2{2, 3}), 3);
  // The point is beyond the end, so the distance is taken from (4, 0): 3 across and 4 up give 5.
  EXPECT_FLOAT_EQ(GetDistanceBetweenSegmentAndPoint(Vector2{0, 0}, Vector2{4, 0}, Vector2{7, 4}), 5);
  // A segment without length is treated as a point.
  EXPECT_FLOAT_EQ(GetDistanceBetweenSegmentAndPoint(Vector3{1, 1, 1}, Vector3{1, 1, 1}, Vector3{1, 1, 3}), 2);
}
