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

// The corners of the obstacle that are furthest to the left and to the right, seen from a point.
struct Outline {
  Vector2 left, right;
};

Outline OutlineSeenFrom(Vector2 point, const ObstacleArea& corners) {
  const Vector2 middle =
      std::accumulate(corners.begin(), corners.end(), Vector2{}) / static_cast<float>(corners.size());
  const auto angleToTheLeft = [&](Vector2 corner) { return foundation::SignedAngle(middle - point, corner - point); };
  return {.left = *std::ranges::max_element(corners, {}, angleToTheLeft),
          .right = *std::ranges::min_element(corners, {}, angleToTheLeft)};
}

}  // namespace

// The shadow ends at a circle around the point. But it must be a polygon, so two tangents of the circle take the place
// of the arc. (A single one would reach far beyond the circle if the shadow is wide.)
//
//               far
//           _.-'   '-._
//    farLeft           farRight
//           \         /
//            left--right         the obstacle
//
//                 x              the point
ObstacleArea GetObstacleShadow(Vector2 point, const ObstacleArea& obstacle, float distance) {
  const auto onCircle = [&](Vector2 towards) { return point + engine::Normalized(towards - point) * distance; };
  const auto tangentAt = [&](Vector2 touched) {
    return Line{touched, touched + foundation::Rotate(touched - point, 90)};
  };

  const auto [left, right] = OutlineSeenFrom(point, obstacle);
  const Vector2 leftEnd = onCircle(left), rightEnd = onCircle(right);  // of the arc

  // The tangents touch the circle after about one third and two thirds of the arc.
  const Vector2 toLeftEnd = leftEnd - rightEnd;
  const Line rightTangent = tangentAt(onCircle(rightEnd + toLeftEnd / 3));
  const Line leftTangent = tangentAt(onCircle(rightEnd + toLeftEnd * 2 / 3));

  const Vector2 farRight = Crossing({right, rightEnd}, rightTangent);
  const Vector2 far = Crossing(rightTangent, leftTangent);
  const Vector2 farLeft = Crossing(leftTangent, {left, leftEnd});
  return {left, right, farRight, far, farLeft};
}

}  // namespace world
