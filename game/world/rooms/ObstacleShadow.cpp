#include "game/world/rooms/ObstacleShadow.h"

#include <algorithm>
#include <numeric>

#include "game/foundation/geometry/Ground.h"
#include "game/foundation/geometry/Intersections.h"

namespace world {

using engine::Vector2;

namespace {

struct Line {
  Vector2 from, to;
};

Vector2 Crossing(Line a, Line b) {
  return foundation::LineLineIntersection2D(a.from, a.to, b.from, b.to).value_or(Vector2{});
}

// The corners of the obstacle that are furthest to the right and to the left, seen from a point.
struct Outline {
  Vector2 right, left;
};

Outline OutlineSeenFrom(Vector2 point, const combat::ObstacleArea& obstacle) {
  const auto corners = obstacle.Polygon().GetActualVertices(obstacle.Position(), obstacle.Direction());
  const Vector2 middle =
      std::accumulate(corners.begin(), corners.end(), Vector2{}) / static_cast<float>(corners.size());
  const auto angleToTheLeft = [&](Vector2 corner) {
    return foundation::GetClockwiseAngle(middle - point, corner - point);
  };
  return {.right = *std::ranges::min_element(corners, {}, angleToTheLeft),
          .left = *std::ranges::max_element(corners, {}, angleToTheLeft)};
}

}  // namespace

// The shadow begins at the obstacle and ends at a circle around the point. It must be a polygon, so two tangents of the
// circle take the place of the arc. They reach a little beyond the circle. A single one would reach much further if the
// shadow is wide.
combat::PlacedArea GetObstacleShadow(Vector2 castShadowFrom, const combat::ObstacleArea& obstacle, float distance) {
  const auto onCircle = [&](Vector2 towards) {
    return castShadowFrom + engine::Normalized(towards - castShadowFrom) * distance;
  };
  const auto tangentAt = [&](Vector2 touched) {
    return Line{touched, touched + foundation::Rotate(touched - castShadowFrom, 90)};
  };

  const auto [right, left] = OutlineSeenFrom(castShadowFrom, obstacle);
  const Line rightEdge{right, onCircle(right)}, leftEdge{left, onCircle(left)};
  const Vector2 acrossShadow = leftEdge.to - rightEdge.to;
  const Line rightTangent = tangentAt(onCircle(rightEdge.to + acrossShadow / 3));
  const Line leftTangent = tangentAt(onCircle(rightEdge.to + acrossShadow * 2 / 3));

  const combat::Area::Points corners{left, right, Crossing(rightEdge, rightTangent),
                                     Crossing(rightTangent, leftTangent), Crossing(leftTangent, leftEdge)};
  constexpr float reach = 0;  // only attacks need it
  constexpr Vector2 unrotated{0, 1};
  return {{}, unrotated, std::make_shared<combat::PolygonArea>(corners, reach)};
}

}  // namespace world
