#include "game/foundation/geometry/Intersections.h"

namespace foundation {

using engine::Dot;
using engine::Vector2;
using engine::Vector3;

namespace {

constexpr float tolerance = 0.001f;

// For both circles and spheres. The points of the segment are origin + delta * t, with t from 0 to 1. Those on the
// surface are `radius` away from the centre, which gives the quadratic equation a * t * t + b * t + c = 0.
template <class V>
Crossings<V> SegmentBallIntersection(V origin, V end, V centre, float radius) {
  const V delta = end - origin;
  const float a = Dot(delta, delta);
  const float b = 2 * Dot(delta, origin - centre);
  const float c = Dot(origin, origin) + Dot(centre, centre) - 2 * Dot(origin, centre) - radius * radius;
  const float discriminant = b * b - 4 * a * c;
  const bool isPoint = a < 0.0001f;
  if (discriminant < 0 || isPoint) return {};

  const float root = std::sqrt(discriminant);
  const float enters = (-b - root) / (2 * a);
  const float leaves = (-b + root) / (2 * a);
  Crossings<V> crossings;
  if (enters >= 0 && enters <= 1) crossings.Add(origin + delta * enters);
  const bool onlyTouches = !crossings.Empty() && leaves - enters < 0.0001f;
  if (leaves >= 0 && leaves <= 1 && !onlyTouches) crossings.Add(origin + delta * leaves);
  return crossings;
}

// Positive if b is to the left of a, and 0 if they are parallel.
float Cross(Vector2 a, Vector2 b) {
  return a.x * b.y - a.y * b.x;
}

}  // namespace

Crossings<Vector2> SegmentCircleIntersection(Vector2 origin, Vector2 end, Vector2 centre, float radius) {
  return SegmentBallIntersection(origin, end, centre, radius);
}
Crossings<Vector3> SegmentSphereIntersection(Vector3 origin, Vector3 end, Vector3 centre, float radius) {
  return SegmentBallIntersection(origin, end, centre, radius);
}

Crossings<Vector2> CircleCircleIntersection(Vector2 centre0, float radius0, Vector2 centre1, float radius1) {
  const Vector2 delta = centre1 - centre0;
  const float distance = engine::Length(delta);
  if (distance == 0 || distance > radius0 + radius1 || distance < std::abs(radius0 - radius1)) return {};

  // Both points are on a line at right angles to the one between the centres. `along` is how far from centre0 these
  // lines meet, and `offset` is how far the points are from there.
  const float along = (radius0 * radius0 - radius1 * radius1 + distance * distance) / (2 * distance);
  const float offset = std::sqrt(std::max(radius0 * radius0 - along * along, 0.0f));
  const Vector2 middle = centre0 + delta * along / distance;
  const Vector2 left = Vector2{-delta.y, delta.x} * offset / distance;
  return {{middle + left, middle - left}, 2};
}

// All tangents from the point to the circle have the same length. So they end on a circle around the point.
Crossings<Vector2> GetTangentPoints(Vector2 centre, float radius, Vector2 point) {
  const float tangentSquared = engine::LengthSquared(point - centre) - radius * radius;
  if (tangentSquared < 0) return {};
  return CircleCircleIntersection(centre, radius, point, std::sqrt(tangentSquared));
}

std::optional<Vector2> LineLineIntersection2D(Vector2 origin1, Vector2 end1, Vector2 origin2, Vector2 end2) {
  // A point p is on a line if Cross(direction, p) = Cross(origin, end). This solves the equations of both lines.
  const Vector2 direction1 = origin1 - end1, direction2 = origin2 - end2;
  const float determinant = Cross(direction1, direction2);
  const bool areParallel = std::abs(determinant) < tolerance;
  if (areParallel) return {};
  return (direction2 * Cross(origin1, end1) - direction1 * Cross(origin2, end2)) / determinant;
}

std::optional<Vector2> SegmentSegmentIntersection2D(Vector2 origin1, Vector2 end1, Vector2 origin2, Vector2 end2) {
  const auto point = LineLineIntersection2D(origin1, end1, origin2, end2);
  if (!point || !IsPointLiesOnSegment2D(*point, origin1, end1) || !IsPointLiesOnSegment2D(*point, origin2, end2))
    return {};
  return point;
}

bool IsPointLiesOnSegment2D(Vector2 point, Vector2 origin, Vector2 end) {
  const float detour = engine::Distance(end, origin) - engine::Distance(point, origin) - engine::Distance(end, point);
  return std::abs(detour) < tolerance;
}

// Segments cross if the ends of each are on different sides of the other.
bool SegmentsIntersect(Vector2 p1, Vector2 p2, Vector2 q1, Vector2 q2) {
  const Vector2 p = p2 - p1, q = q2 - q1;
  const bool pCrossesLine = Cross(q, p1 - q1) * Cross(q, p2 - q1) < 0;
  const bool qCrossesLine = Cross(p, q1 - p1) * Cross(p, q2 - p1) < 0;
  return pCrossesLine && qCrossesLine;
}

// Counts the edges to the left of the point, at its height. If their number is odd, the point is inside.
bool IsPointInsidePolygon2D(std::span<const Vector2> vertices, Vector2 point) {
  bool isInside = false;
  for (size_t i = 0; i < vertices.size(); ++i) {
    const Vector2 a = vertices[i];
    const Vector2 b = vertices[i == 0 ? vertices.size() - 1 : i - 1];
    const bool isAtHeight = (a.y < point.y) != (b.y < point.y);
    if (!isAtHeight) continue;
    const float x = a.x + (point.y - a.y) / (b.y - a.y) * (b.x - a.x);
    if (x < point.x) isInside = !isInside;
  }
  return isInside;
}

bool IsCircleInsidePolygon2D(std::span<const Vector2> vertices, Vector2 centre, float radius) {
  if (IsPointInsidePolygon2D(vertices, centre)) return true;
  for (size_t i = 0; i < vertices.size(); ++i) {
    const Vector2 next = vertices[(i + 1) % vertices.size()];
    if (GetDistanceBetweenSegmentAndPoint(vertices[i], next, centre) <= radius) return true;
  }
  return false;
}

}  // namespace foundation
