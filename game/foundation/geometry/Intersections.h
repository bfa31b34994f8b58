#pragma once
#include <array>
#include <optional>
#include <span>

#include "engine/core/Vector.h"

// Where segments, lines, circles and polygons of the rules meet, and how far they are apart.
namespace foundation {

// None, one or two points, in the order in which they are met.
struct Crossings {
  std::array<engine::Vector2, 2> points{};
  size_t count = 0;

  void Add(engine::Vector2 point) { points[count++] = point; }
  bool Empty() const { return count == 0; }
  engine::Vector2 operator[](size_t index) const { return points[index]; }
  const engine::Vector2* begin() const { return points.data(); }
  const engine::Vector2* end() const { return points.data() + count; }
};

// A segment that only touches gives one point. One that lies wholly inside gives none.
Crossings SegmentCircleIntersection(engine::Vector2 origin, engine::Vector2 end, engine::Vector2 centre, float radius);

// None or two; first the one to the left of the way from centre to centre. Touching circles give one point twice.
Crossings CircleCircleIntersection(engine::Vector2 centre0, float radius0, engine::Vector2 centre1, float radius1);

// Of the whole lines through these points; none when they are nearly parallel.
std::optional<engine::Vector2> LineLineIntersection2D(engine::Vector2 origin1, engine::Vector2 end1,
                                                      engine::Vector2 origin2, engine::Vector2 end2);
std::optional<engine::Vector2> SegmentSegmentIntersection2D(engine::Vector2 origin1, engine::Vector2 end1,
                                                            engine::Vector2 origin2, engine::Vector2 end2);

// Of the edges of a square, the right and the upper one belong to it.
bool IsPointInsidePolygon2D(std::span<const engine::Vector2> vertices, engine::Vector2 point);

float GetDistanceBetweenSegmentAndPoint(engine::Vector2 origin, engine::Vector2 end, engine::Vector2 point);

}  // namespace foundation
