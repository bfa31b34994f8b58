#include "game/combat/Area.h"

#include <algorithm>

#include "engine/render/drawing/DebugLines.h"
#include "engine/scene/Object.h"
#include "game/foundation/Log.h"
#include "game/foundation/geometry/Ground.h"
#include "game/foundation/geometry/Intersections.h"
#include "game/world/ITargetable.h"

namespace combat {

using engine::Vector2;
using foundation::AngleToDir;
using foundation::Arc;
using foundation::ArcsUnion;
using foundation::DirToAngle;

// Circles

bool CircularArea::IsPointInside(Vector2 point, Vector2 areaPosition, Vector2 areaDirection) const {
  return IsCircleInside(point, 0, areaPosition, areaDirection);
}

bool CircularArea::IsCircleInside(Vector2 centre, float circleRadius, Vector2 areaPosition, Vector2) const {
  return engine::Distance(centre, areaPosition) <= radius + circleRadius;
}

Area::Points CircularArea::SegmentAreaIntersection(Vector2 origin, Vector2 end, Vector2 areaPosition, Vector2) const {
  const auto crossings = foundation::SegmentCircleIntersection(origin, end, areaPosition, Reach());
  return {crossings.begin(), crossings.end()};
}

// An error in one target must not protect the others.
Area::Targets CircularArea::GetTargetsInside(const Targets& targets, Vector2 areaPosition,
                                             Vector2 areaDirection) const {
  Targets inside;
  for (world::ITargetable* target : targets) {
    if (!target) continue;
    try {
      if (IsCircleInside(target->LocalPosition(), target->Radius(), areaPosition, areaDirection))
        inside.push_back(target);
    } catch (const std::exception& error) {
      LOG_ERROR("{}: {}", target->Transform().Name(), error.what());
    }
  }
  return inside;
}

ArcsUnion CircularArea::GetAffectedArcsOfCircle(Vector2 areaPosition, Vector2, Vector2 circlePosition,
                                                float circleRadius, float testingEpsilon) const {
  const float grownRadius = radius + testingEpsilon;
  ArcsUnion arcs;
  if (circleRadius <= grownRadius && engine::Distance(areaPosition, circlePosition) <= grownRadius - circleRadius) {
    arcs.Add(Arc(0, 360));
    return arcs;
  }
  const auto points = foundation::CircleCircleIntersection(areaPosition, grownRadius, circlePosition, circleRadius);
  if (!points.Empty()) arcs.Add(Arc(DirToAngle(points[0] - circlePosition), DirToAngle(points[1] - circlePosition)));
  return arcs;
}

Vector2 CircularArea::GetKnockbackDirection(Vector2 relativePosition, Vector2 direction) const {
  return engine::Normalized(relativePosition == Vector2{} ? direction : relativePosition);
}

// Points

Area::Points PointArea::SegmentAreaIntersection(Vector2 origin, Vector2 end, Vector2 areaPosition, Vector2) const {
  if (foundation::GetDistanceBetweenSegmentAndPoint(origin, end, areaPosition) != 0) return {};
  return {areaPosition};
}

Area::Targets PointArea::GetTargetsInside(const Targets& targets, Vector2 areaPosition, Vector2) const {
  Targets hits;
  std::ranges::copy_if(targets, std::back_inserter(hits), [&](world::ITargetable* target) {
    return engine::Distance(areaPosition, target->LocalPosition()) <= target->Radius();
  });
  if (hits.empty()) return {};
  const auto creature = std::ranges::find_if(hits, &world::ITargetable::IsCreature);
  return {creature == hits.end() ? hits.front() : *creature};
}

Vector2 PointArea::GetKnockbackDirection(Vector2, Vector2 direction) const {
  return engine::Normalized(direction);
}

// Sectors
//
// A sector is a piece of a circle: two straight edges that start at its apex, and an arc. But the edges only count up
// to 1 unit from the apex, not as far as the arc. This is a known inaccuracy. It stays, because longer edges would
// change whom the skills hit.

Area::Points SectorArea::SegmentAreaIntersection(Vector2 origin, Vector2 end, Vector2 apex,
                                                 Vector2 areaDirection) const {
  const Vector2 clockwise = foundation::Rotate(areaDirection, -ArcMeasure / 2);
  const Vector2 counterclockwise = foundation::Rotate(areaDirection, ArcMeasure / 2);
  Points points;
  for (const Vector2 edge : {clockwise, counterclockwise}) {
    if (const auto point = foundation::SegmentSegmentIntersection2D(origin, end, apex, apex + edge))
      points.push_back(*point);
  }
  const Arc opening(DirToAngle(clockwise), DirToAngle(counterclockwise));
  for (const Vector2 point : foundation::SegmentCircleIntersection(origin, end, apex, Reach())) {
    if (opening.IsAngleInside(DirToAngle(point - apex))) points.push_back(point);
  }
  return points;
}

// A target is inside if its centre is, or if it touches one of the straight edges.
Area::Targets SectorArea::GetTargetsInside(const Targets& targets, Vector2 apex, Vector2 areaDirection) const {
  const Vector2 facing = engine::Normalized(areaDirection);
  const Vector2 edgeEnds[] = {apex + foundation::Rotate(facing, ArcMeasure / 2),
                              apex + foundation::Rotate(facing, -ArcMeasure / 2)};
  Targets inside = CircularArea::GetTargetsInside(targets, apex, areaDirection);
  std::erase_if(inside, [&](world::ITargetable* target) {
    const Vector2 position = target->LocalPosition();
    const bool isCentreInside = engine::Angle(facing, position - apex) <= ArcMeasure / 2;
    const bool touchesEdge = std::ranges::any_of(edgeEnds, [&](Vector2 edgeEnd) {
      return foundation::GetDistanceBetweenSegmentAndPoint(edgeEnd, apex, position) <= target->Radius();
    });
    return !isCentreInside && !touchesEdge;
  });
  return inside;
}

// Polygons

Area::Points PolygonArea::GetActualVertices(Vector2 position, Vector2 direction) const {
  if (position == Vector2{} && direction == Vector2{0, 1}) return vertices;
  const float turn = DirToAngle(direction) - 90;
  Points corners;
  for (const Vector2 vertex : vertices) corners.push_back(position + foundation::Rotate(vertex, turn));
  return corners;
}

void PolygonArea::Draw(Vector2 areaPosition, Vector2 areaDirection) const {
  const Points corners = GetActualVertices(areaPosition, areaDirection);
  for (size_t i = 0; i < corners.size(); ++i) {
    engine::DebugLines::Line(foundation::To3(corners[i], 0.5f),
                             foundation::To3(corners[(i + 1) % corners.size()], 0.5f), engine::colours::white, 1);
  }
}

bool PolygonArea::IsPointInside(Vector2 point, Vector2 areaPosition, Vector2 areaDirection) const {
  return foundation::IsPointInsidePolygon2D(GetActualVertices(areaPosition, areaDirection), point);
}

bool PolygonArea::IsCircleInside(Vector2 centre, float circleRadius, Vector2 areaPosition,
                                 Vector2 areaDirection) const {
  const Points corners = GetActualVertices(areaPosition, areaDirection);
  if (foundation::IsPointInsidePolygon2D(corners, centre)) return true;
  for (size_t i = 0; i < corners.size(); ++i) {
    const Vector2 next = corners[(i + 1) % corners.size()];
    if (foundation::GetDistanceBetweenSegmentAndPoint(corners[i], next, centre) <= circleRadius) return true;
  }
  return false;
}

Area::Points PolygonArea::SegmentAreaIntersection(Vector2 origin, Vector2 end, Vector2 areaPosition,
                                                  Vector2 areaDirection) const {
  const Points corners = GetActualVertices(areaPosition, areaDirection);
  Points points;
  for (size_t i = 0; i < corners.size(); ++i) {
    const Vector2 next = corners[(i + 1) % corners.size()];
    if (const auto point = foundation::SegmentSegmentIntersection2D(origin, end, corners[i], next))
      points.push_back(*point);
  }
  return points;
}

Area::Targets PolygonArea::GetTargetsInside(const Targets& targets, Vector2 areaPosition, Vector2 areaDirection) const {
  Targets inside;
  std::ranges::copy_if(targets, std::back_inserter(inside), [&](world::ITargetable* target) {
    return IsCircleInside(target->LocalPosition(), target->Radius(), areaPosition, areaDirection);
  });
  return inside;
}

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
Area::Points Grow(const Area::Points& outline, float distance) {
  if (distance <= 0) return outline;
  Area::Points grown;
  for (size_t i = 0; i < outline.size(); ++i) {
    const Vector2 a = outline[i], b = outline[(i + 1) % outline.size()], c = outline[(i + 2) % outline.size()];
    const Vector2 toTheLeft = MoveCorner(a, b, c, distance);
    const bool isLeftInwards = foundation::IsPointInsidePolygon2D(outline, toTheLeft);
    grown.push_back(isLeftInwards ? MoveCorner(a, b, c, -distance) : toTheLeft);
  }
  return grown;
}

// Where the outline crosses a circle, as sorted angles around the centre of the circle.
std::vector<float> AnglesOfCrossings(const Area::Points& outline, Vector2 circlePosition, float circleRadius) {
  std::vector<float> angles;
  for (size_t i = 0; i < outline.size(); ++i) {
    const Vector2 next = outline[(i + 1) % outline.size()];
    for (const Vector2 point : foundation::SegmentCircleIntersection(outline[i], next, circlePosition, circleRadius))
      angles.push_back(DirToAngle(point - circlePosition));
  }
  std::ranges::sort(angles);
  return angles;
}

}  // namespace

ArcsUnion PolygonArea::GetAffectedArcsOfCircle(Vector2 areaPosition, Vector2 areaDirection, Vector2 circlePosition,
                                               float circleRadius, float testingEpsilon) const {
  const Points outline = Grow(GetActualVertices(areaPosition, areaDirection), testingEpsilon);
  const std::vector<float> angles = AnglesOfCrossings(outline, circlePosition, circleRadius);

  // The crossings divide the circle into arcs. Each of them is either completely inside the shape or completely
  // outside.
  ArcsUnion arcs;
  if (angles.empty() && foundation::IsPointInsidePolygon2D(outline, circlePosition)) arcs.Add(Arc(0, 360));
  for (size_t i = 0; i < angles.size(); ++i) {
    const Arc arc(angles[i], angles[(i + 1) % angles.size()]);
    const Vector2 middle = circlePosition + AngleToDir(arc.MiddleAngle()) * circleRadius;
    if (foundation::IsPointInsidePolygon2D(outline, middle)) arcs.Add(arc);
  }
  return arcs;
}

Vector2 PolygonArea::GetKnockbackDirection(Vector2, Vector2 direction) const {
  return engine::Normalized(direction);
}

Vector2 TrapeziumArea::GetKnockbackDirection(Vector2 relativePosition, Vector2 direction) const {
  if (OriginWidth == EndWidth) return engine::Normalized(direction);
  const Points corners = GetActualVertices({}, direction);
  const Vector2 apex =
      foundation::LineLineIntersection2D(corners[0], corners[1], corners[2], corners[3]).value_or(Vector2{});
  const Vector2 away = engine::Normalized(relativePosition - apex);
  return OriginWidth < EndWidth ? away : -away;
}

}  // namespace combat
