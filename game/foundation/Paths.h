#pragma once
#include <cstddef>
#include <utility>
#include <vector>

#include "engine/core/Vector.h"

// Paths made of straight segments.
namespace foundation {

// Moves a point along the path by `offset`, but not beyond its end. `waypoint` is the index of the waypoint that it is
// moving to. Returns the new position, and the index of the waypoint that comes next from there.
std::pair<engine::Vector2, size_t> GetPathOffsetPoint(const std::vector<engine::Vector2>& path, engine::Vector2 point,
                                                      size_t waypoint, float offset);

// Drops as many points as possible. None of them is farther than epsilon from the new path.
std::vector<engine::Vector3> SimplifyPathDouglasPeucker(const std::vector<engine::Vector3>& points, float epsilon);

// Replaces each corner by a curve, which ends `distanceFromPoint` after the corner, and has a point about every `step`.
// Corners that are close to each other share a curve.
std::vector<engine::Vector3> SmoothPathBezier(const std::vector<engine::Vector3>& path, float distanceFromPoint,
                                              float step);

}  // namespace foundation
