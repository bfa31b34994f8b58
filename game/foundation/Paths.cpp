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
    point = engine::MoveTowards(point, path[waypoint], offset);
    offset -= distance;
    if (offset <= 0 || waypoint + 1 == path.size()) break;
  }
  return {point, waypoint};
}

// Simplification

namespace {

void Simplify(std::span<const Vector3> points, float epsilon, Points& result) {
  const Vector3 first = points.front(), direction = engine::Normalized(points.back() - first);
  size_t farthest = 0;
  float longestDistance = epsilon;
  for (size_t i = 1; i + 1 < points.size(); ++i) {
    const float distance = engine::Length(engine::Cross(direction, points[i] - first));
    if (distance > longestDistance) farthest = i, longestDistance = distance;
  }
  if (farthest == 0) return result.push_back(points.back());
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

// Corners that are too close together share one curve.
Points SmoothPathBezier(const Points& path, float distanceFromPoint, float step) {
  if (path.empty()) return {};
  Points result{path.front()}, control;
  const auto near = [&](Vector3 corner, Vector3 neighbour) {
    return corner + engine::Normalized(neighbour - corner) * distanceFromPoint;
  };
  const auto isLong = [&](Vector3 a, Vector3 b) { return engine::Distance(a, b) > 2 * distanceFromPoint; };
  for (size_t i = 1; i + 1 < path.size(); ++i) {
    const Vector3 before = path[i - 1], corner = path[i], after = path[i + 1];
    if (control.empty()) {
      control.push_back(result.back());
      if (isLong(before, corner)) control.push_back(near(corner, before));
    }
    control.push_back(corner);
    if (!isLong(corner, after)) continue;
    control.push_back(near(corner, after));
    AddCurve(control, step, result);
    control.clear();
  }
  if (control.empty()) {
    result.push_back(path.back());
  } else {
    control.push_back(path.back());
    AddCurve(control, step, result);
  }
  return result;
}

}  // namespace foundation
