#include "game/foundation/Paths.h"

#include <span>
#include <stdexcept>

namespace foundation {

using engine::Vector2;
using engine::Vector3;
using Points = std::vector<Vector3>;

std::pair<Vector2, size_t> GetPathOffsetPoint(const std::vector<Vector2>& path, Vector2 point, size_t waypoint,
                                              float offset) {
  if (offset < 0) throw std::invalid_argument("Can't move backwards along a path");
  for (; waypoint < path.size(); ++waypoint) {
    const float distance = engine::Distance(point, path[waypoint]);
    const bool isLast = waypoint + 1 == path.size();
    if (offset <= distance || isLast) return {engine::MoveTowards(point, path[waypoint], offset), waypoint};
    point = path[waypoint];
    offset -= distance;
  }
  return {point, waypoint};  // there was no next waypoint
}

// Simplification

namespace {

// Looks for the point farthest from the straight line between the first and the last one. If it is close enough, the
// line replaces all points between them. Otherwise this point is kept, and the parts before and after it are
// simplified. Appends the result without the first point.
void Simplify(std::span<const Vector3> points, float epsilon, Points& result) {
  const Vector3 first = points.front();
  const Vector3 direction = engine::Normalized(points.back() - first);
  size_t farthest = 0;
  float longestDistance = 0;
  for (size_t i = 1; i + 1 < points.size(); ++i) {
    const float distance = engine::Length(engine::Cross(direction, points[i] - first));
    if (distance <= longestDistance) continue;
    farthest = i;
    longestDistance = distance;
  }
  if (longestDistance <= epsilon) return result.push_back(points.back());
  Simplify(points.first(farthest + 1), epsilon, result);
  Simplify(points.subspan(farthest), epsilon, result);
}

}  // namespace

Points SimplifyPathDouglasPeucker(const Points& points, float epsilon) {
  if (points.size() < 2) return points;
  Points result{points.front()};
  Simplify(points, epsilon, result);
  return result;
}

// Smoothing

namespace {

// A point on the curve with these control points, at `t` from 0 to 1. It is found by going `t` of the way from each
// point to the next one, then the same with the resulting points, until only one is left.
Vector3 GetBezierPoint(float t, Points points) {
  for (size_t count = points.size(); count > 1; --count) {
    for (size_t i = 0; i + 1 < count; ++i) points[i] = engine::Lerp(points[i], points[i + 1], t);
  }
  return points.front();
}

void AddCurve(const Points& control, float step, Points& result) {
  float length = 0;
  for (size_t i = 1; i < control.size(); ++i) length += engine::Distance(control[i - 1], control[i]);
  const int count = static_cast<int>(length / step) + 1;
  for (int i = 0; i <= count; ++i)
    result.push_back(GetBezierPoint(static_cast<float>(i) / static_cast<float>(count), control));
}

}  // namespace

Points SmoothPathBezier(const Points& path, float distanceFromPoint, float step) {
  if (path.empty()) return {};
  const auto near = [&](Vector3 corner, Vector3 neighbour) {
    return corner + engine::Normalized(neighbour - corner) * distanceFromPoint;
  };
  // Whether there is room for the end of one curve and the beginning of the next
  const auto isLong = [&](Vector3 a, Vector3 b) { return engine::Distance(a, b) > 2 * distanceFromPoint; };

  Points result{path.front()};
  const size_t end = path.size() - 1;
  for (size_t corner = 1; corner < end; ++corner) {
    Points control{result.back()};
    if (isLong(path[corner - 1], path[corner])) control.push_back(near(path[corner], path[corner - 1]));
    control.push_back(path[corner]);

    // The next points also belong to this curve if they are close.
    while (corner < end && !isLong(path[corner], path[corner + 1])) {
      ++corner;
      control.push_back(path[corner]);
    }
    if (corner < end) control.push_back(near(path[corner], path[corner + 1]));
    AddCurve(control, step, result);
    if (corner == end) return result;
  }
  result.push_back(path.back());
  return result;
}

}  // namespace foundation
