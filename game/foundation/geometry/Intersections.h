#pragma once
#include <array>
#include <optional>
#include <span>

#include "engine/core/Vector.h"

// Intersections and distances of segments, lines, circles and polygons.
namespace foundation {

// Up to two points, in the order in which they are reached.
template <class V>
struct Crossings {
  std::array<V, 2> points{};
  size_t count = 0;

  void Add(V point) { points[count++] = point; }
  bool Empty() const { return count == 0; }
  const V& operator[](size_t index) const { return points[index]; }
  const V* begin() const { return points.data(); }
  const V* end() const { return points.data() + count; }
};

// A segment that only touches the circle gives one point. A segment completely inside gives none.
Crossings<engine::Vector2> SegmentCircleIntersection(engine::Vector2 origin, engine::Vector2 end,
                                                     engine::Vector2 centre, float radius);
Crossings<engine::Vector3> SegmentSphereIntersection(engine::Vector3 origin, engine::Vector3 end,
                                                     engine::Vector3 centre, float radius);

// None or two. The first point is to the left of the line from centre0 to centre1. Touching circles give the same point
// twice.
Crossings<engine::Vector2> CircleCircleIntersection(engine::Vector2 centre0, float radius0, engine::Vector2 centre1,
                                                    float radius1);
// Where the tangents through a point touch the circle. None if the point is inside.
Crossings<engine::Vector2> GetTangentPoints(engine::Vector2 centre, float radius, engine::Vector2 point);

// Intersects infinite lines through these points. None if they are nearly parallel.
std::optional<engine::Vector2> LineLineIntersection2D(engine::Vector2 origin1, engine::Vector2 end1,
                                                      engine::Vector2 origin2, engine::Vector2 end2);
std::optional<engine::Vector2> SegmentSegmentIntersection2D(engine::Vector2 origin1, engine::Vector2 end1,
                                                            engine::Vector2 origin2, engine::Vector2 end2);
bool IsPointLiesOnSegment2D(engine::Vector2 point, engine::Vector2 origin, engine::Vector2 end);

// Stricter than SegmentSegmentIntersection2D: segments that only touch don't count, and there is no tolerance.
bool SegmentsIntersect(engine::Vector2 p1, engine::Vector2 p2, engine::Vector2 q1, engine::Vector2 q2);

// Of the points exactly on an edge, only some are inside. For a square, it's those on the right and on the upper edge.
bool IsPointInsidePolygon2D(std::span<const engine::Vector2> vertices, engine::Vector2 point);
bool IsCircleInsidePolygon2D(std::span<const engine::Vector2> vertices, engine::Vector2 centre,
                             float radius);  // touching is enough

template <class V>
float GetDistanceBetweenSegmentAndPoint(V origin, V end, V point) {
  const V delta = end - origin;
  const float lengthSquared = engine::LengthSquared(delta);
  if (lengthSquared == 0) return engine::Distance(point, origin);
  const float t = engine::Clamp01(engine::Dot(point - origin, delta) / lengthSquared);
  return engine::Distance(point, origin + delta * t);
}

}  // namespace foundation
