#pragma once
#include <cstddef>
#include <utility>
#include <vector>

#include "engine/core/Vector.h"

// Ways made of straight pieces.
namespace foundation {

// Moves a point along the way, towards the waypoint that it is heading to. Answers where it is then, and what it heads
// to there.
std::pair<engine::Vector2, size_t> GetPathOffsetPoint(const std::vector<engine::Vector2>& path, engine::Vector2 point,
                                                      size_t waypoint, float offset);

// Leaves out the points that lie nearer than epsilon to the way without them.
std::vector<engine::Vector3> SimplifyPathDouglasPeucker(const std::vector<engine::Vector3>& points, float epsilon);

// Rounds the corners: each begins and ends this far from its point, and has a point for each step.
std::vector<engine::Vector3> SmoothPathBezier(const std::vector<engine::Vector3>& path, float distanceFromPoint,
                                              float step);

}  // namespace foundation
