#include "game/foundation/geometry/ArcsInPolygon.h"

#include <algorithm>

#include "game/foundation/geometry/Ground.h"
#include "game/foundation/geometry/Intersections.h"

namespace foundation {

using engine::Vector2;

// The edges of the polygon cut the circle into pieces. Each piece is either completely inside or completely outside, so
// it is enough to test its middle.
ArcsUnion ArcsInPolygon(std::span<const Vector2> polygon, Vector2 centre, float radius) {
  std::vector<float> cuts;  // as angles
  for (size_t i = 0; i < polygon.size(); ++i) {
    const Vector2 from = polygon[i], to = polygon[(i + 1) % polygon.size()];
    for (const Vector2 cut : SegmentCircleIntersection(from, to, centre, radius))
      cuts.push_back(DirToAngle(cut - centre));
  }
  std::ranges::sort(cuts);

  std::vector<Arc> pieces;
  for (size_t i = 0; i < cuts.size(); ++i) pieces.emplace_back(cuts[i], cuts[(i + 1) % cuts.size()]);
  if (cuts.empty()) pieces.emplace_back(0, 360);

  ArcsUnion inside;
  for (const Arc& piece : pieces) {
    const Vector2 middle = centre + AngleToDir(piece.MiddleAngle()) * radius;
    if (IsPointInsidePolygon2D(polygon, middle)) inside.Add(piece);
  }
  return inside;
}

}  // namespace foundation
