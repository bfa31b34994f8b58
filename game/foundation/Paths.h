#pragma once
#include <cstddef>
#include <utility>
#include <vector>

#include "engine/core/Vector.h"

// Paths made of straight segments.
namespace foundation {

// Moves a point along the path by `offset`, starting towards `waypoint`. Returns the new position and the index of the
// waypoint that comes next from there.
std::pair<engine::Vector2, size_t> GetPathOffsetPoint(const std::vector<engine::Vector2>& path, engine::Vector2 point,
                                                      size_t waypoint, float offset);

// Drops points that are closer than epsilon to the simplified path.
std::vector<engine::Vector3> SimplifyPathDouglasPeucker(const std::vector<engine::Vector3>& points, float epsilon);

// Rounds the corners. Each curve starts and ends `distanceFromPoint` from its corner and has a point every `step`.
std::vector<engine::Vector3> SmoothPathBezier(const std::vector<engine::Vector3>& path, float distanceFromPoint,
                                              float step);

}  // namespace foundation
