#include "game/foundation/geometry/Intersections.h"

namespace foundation {

using engine::Dot;
using engine::Vector2;
using engine::Vector3;

namespace {

constexpr float tolerance = 0.001f;

template <class V>
Crossings<V> SegmentBallIntersection(V origin, V end, V centre, float radius) {
  const V delta = end - origin;
  const float a = Dot(delta, delta);
  const float b = 2 * Dot(delta, origin - centre);
  const float c = Dot(origin, origin) + Dot(centre, centre) - 2 * Dot(origin, centre) - radius * radius;
  const float discriminant = b * b - 4 * a * c;
  if (discriminant < 0 || a < 0.0001f) return {};

  const float root = std::sqrt(discriminant);
  const float enters = (-b - root) / (2 * a), leaves = (-b + root) / (2 * a);
  Crossings<V> crossings;
  if (enters >= 0 && enters <= 1) crossings.Add(origin + delta * enters);
  const bool touches = !crossings.Empty() && leaves - enters < 0.0001f;
  if (leaves >= 0 && leaves <= 1 && !touches) crossings.Add(origin + delta * leaves);
  return crossings;
}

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

  const float along = (radius0 * radius0 - radius1 * radius1 + distance * distance) / (2 * distance);
  const float offset = std::sqrt(std::max(radius0 * radius0 - along * along, 0.0f));
  const Vector2 middle = centre0 + delta * along / distance;
  const Vector2 left = Vector2{-delta.y, delta.x} * offset / distance;
  return {{middle + left, middle - left}, 2};
}

Crossings<Vector2> GetTangentPoints(Vector2 centre, float radius, Vector2 point) {
  const float tangentSquared = engine::LengthSquared(point - centre) - radius * radius;
  if (tangentSquared < 0) return {};
  return CircleCircleIntersection(centre, radius, point, std::sqrt(tangentSquared));
}

std::optional<Vector2> LineLineIntersection2D(Vector2 origin1, Vector2 end1, Vector2 origin2, Vector2 end2) {
  const Vector2 direction1 = origin1 - end1, direction2 = origin2 - end2;
  const float determinant = Cross(direction1, direction2);
  if (std::abs(determinant) < tolerance) return {};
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

bool SegmentsIntersect(Vector2 p1, Vector2 p2, Vector2 q1, Vector2 q2) {
  const Vector2 p = p2 - p1, q = q2 - q1;
  return Cross(q, p1 - q1) * Cross(q, p2 - q1) < 0 && Cross(p, q1 - p1) * Cross(p, q2 - p1) < 0;
}

bool IsPointInsidePolygon2D(std::span<const Vector2> vertices, Vector2 point) {
  bool inside = false;
  for (size_t i = 0, j = vertices.size() - 1; i < vertices.size(); j = i++) {
    const Vector2 a = vertices[i], b = vertices[j];
    if ((a.y < point.y) == (b.y < point.y)) continue;
    if (a.x + (point.y - a.y) / (b.y - a.y) * (b.x - a.x) < point.x) inside = !inside;
  }
  return inside;
}

}  // namespace foundation
