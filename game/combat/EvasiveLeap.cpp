#include "game/combat/EvasiveLeap.h"

#include <algorithm>

#include "game/foundation/geometry/Arc.h"
#include "game/foundation/geometry/Ground.h"
#include "game/foundation/geometry/Intersections.h"

namespace combat {

using engine::Vector2;
using foundation::Arc;
using foundation::ArcsUnion;
using world::ObstacleArea;

namespace {

Vector2 LeftOf(Vector2 v) {
  return {-v.y, v.x};
}

// Moves the edges from a to b and from b to c to their left, and returns where they meet now. If they are collinear, it
// is their common corner b, moved with them. A negative distance moves them to their right.
Vector2 MoveCorner(Vector2 a, Vector2 b, Vector2 c, float distance) {
  const Vector2 first = engine::Normalized(LeftOf(b - a)) * distance;
  const Vector2 second = engine::Normalized(LeftOf(c - b)) * distance;
  return foundation::LineLineIntersection2D(a + first, b + first, b + second, c + second).value_or(b + first);
}

// Moves all edges outwards. Whether that is to their left or to their right depends on the order of the corners, which
// can be either. So it tries the left first.
ObstacleArea Grow(const ObstacleArea& obstacle, float distance) {
  ObstacleArea grown;
  for (size_t i = 0; i < obstacle.size(); ++i) {
    const Vector2 a = obstacle[i], b = obstacle[(i + 1) % obstacle.size()], c = obstacle[(i + 2) % obstacle.size()];
    const Vector2 toTheLeft = MoveCorner(a, b, c, distance);
    const bool isLeftInwards = foundation::IsPointInsidePolygon2D(obstacle, toTheLeft);
    grown.push_back(isLeftInwards ? MoveCorner(a, b, c, -distance) : toTheLeft);
  }
  return grown;
}

// All places at the full range form a circle. Returns the arcs of this circle that are inside an area.
ArcsUnion FindArcsInside(const ObstacleArea& area, Vector2 centre, float radius) {
  std::vector<float> crossings;  // of the circle with the edges of the area, as angles
  for (size_t i = 0; i < area.size(); ++i) {
    const Vector2 next = area[(i + 1) % area.size()];
    for (const Vector2 point : foundation::SegmentCircleIntersection(area[i], next, centre, radius))
      crossings.push_back(foundation::DirToAngle(point - centre));
  }
  std::ranges::sort(crossings);

  ArcsUnion inside;
  if (crossings.empty() && foundation::IsPointInsidePolygon2D(area, centre)) inside.Add(Arc(0, 360));
  // From one crossing to the next, the circle is either completely inside or completely outside.
  for (size_t i = 0; i < crossings.size(); ++i) {
    const Arc arc(crossings[i], crossings[(i + 1) % crossings.size()]);
    const Vector2 middle = centre + foundation::AngleToDir(arc.MiddleAngle()) * radius;
    if (foundation::IsPointInsidePolygon2D(area, middle)) inside.Add(arc);
  }
  return inside;
}

// Arcs run counter-clockwise. So the next free direction is always where one of them begins.
float NextAngleInside(const ArcsUnion& free, float angle) {
  if (free.IsAngleInside(angle)) return angle;
  const auto turn = [&](const Arc& arc) {
    return foundation::GetDistanceBetweenAngleAndAngleInDegrees(arc.OriginAngle(), angle);
  };
  return std::ranges::min_element(free.GetList(), {}, turn)->OriginAngle();
}

}  // namespace

Vector2 EvasiveLeap::FindLanding(std::optional<Vector2> enemy, engine::Random& random) const {
  ArcsUnion blocked;
  for (const ObstacleArea& obstacle : obstacles) blocked.Add(FindArcsInside(Grow(obstacle, bodyRadius), from, range));
  const ArcsUnion free = blocked.GetInverted();
  if (free.IsEmpty()) return from;
  const float angle =
      enemy ? NextAngleInside(free, foundation::DirToAngle(*enemy - from)) : free.RandomAngleInArcs(random);
  return from + foundation::AngleToDir(angle) * range;
}

}  // namespace combat
