#include "game/foundation/geometry/Intersections.h"

namespace foundation {

using engine::Dot;
using engine::Vector2;

namespace {

constexpr float tolerance = 0.001f;

float Cross(Vector2 a, Vector2 b) {
  return a.x * b.y - a.y * b.x;
}

bool IsPointLiesOnSegment2D(Vector2 point, Vector2 origin, Vector2 end) {
  const float detour = engine::Distance(end, origin) - engine::Distance(point, origin) - engine::Distance(end, point);
  return std::abs(detour) < tolerance;
}

}  // namespace

Crossings SegmentCircleIntersection(Vector2 origin, Vector2 end, Vector2 centre, float radius) {
  const Vector2 way = end - origin;
  const float a = Dot(way, way);
  const float b = 2 * Dot(way, origin - centre);
  const float c = Dot(origin, origin) + Dot(centre, centre) - 2 * Dot(origin, centre) - radius * radius;
  const float discriminant = b * b - 4 * a * c;
  if (discriminant < 0 || a < 0.0001f) return {};

  const float root = std::sqrt(discriminant);
  const float enters = (-b - root) / (2 * a), leaves = (-b + root) / (2 * a);
  Crossings crossings;
  if (enters >= 0 && enters <= 1) crossings.Add(origin + way * enters);
  const bool touches = !crossings.Empty() && leaves - enters < 0.0001f;
  if (leaves >= 0 && leaves <= 1 && !touches) crossings.Add(origin + way * leaves);
  return crossings;
}

Crossings CircleCircleIntersection(Vector2 centre0, float radius0, Vector2 centre1, float radius1) {
  const Vector2 way = centre1 - centre0;
  const float distance = engine::Length(way);
  if (distance == 0 || distance > radius0 + radius1 || distance < std::abs(radius0 - radius1)) return {};

  const float along = (radius0 * radius0 - radius1 * radius1 + distance * distance) / (2 * distance);
  const float aside = std::sqrt(std::max(radius0 * radius0 - along * along, 0.0f));
  const Vector2 middle = centre0 + way * along / distance;
  const Vector2 left = Vector2{-way.y, way.x} * aside / distance;
  return {{middle + left, middle - left}, 2};
}

std::optional<Vector2> LineLineIntersection2D(Vector2 origin1, Vector2 end1, Vector2 origin2, Vector2 end2) {
  const Vector2 way1 = origin1 - end1, way2 = origin2 - end2;
  const float determinant = Cross(way1, way2);
  if (std::abs(determinant) < tolerance) return {};
  return (way2 * Cross(origin1, end1) - way1 * Cross(origin2, end2)) / determinant;
}

std::optional<Vector2> SegmentSegmentIntersection2D(Vector2 origin1, Vector2 end1, Vector2 origin2, Vector2 end2) {
  const auto point = LineLineIntersection2D(origin1, end1, origin2, end2);
  if (!point || !IsPointLiesOnSegment2D(*point, origin1, end1) || !IsPointLiesOnSegment2D(*point, origin2, end2))
    return {};
  return point;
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

float GetDistanceBetweenSegmentAndPoint(Vector2 origin, Vector2 end, Vector2 point) {
  const Vector2 way = end - origin;
  const float lengthSquared = engine::LengthSquared(way);
  if (lengthSquared == 0) return engine::Distance(point, origin);
  const float t = engine::Clamp01(Dot(point - origin, way) / lengthSquared);
  return engine::Distance(point, origin + way * t);
}

}  // namespace foundation
