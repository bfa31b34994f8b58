#pragma once
#include <cstddef>
#include <utility>
#include <vector>

#include "engine/core/Vector.h"

namespace foundation {

// Moves a point along a way of straight pieces, towards the waypoint that it is heading to. Answers where it is then,
// and what it heads to there.
std::pair<engine::Vector2, size_t> GetPathOffsetPoint(const std::vector<engine::Vector2>& path, engine::Vector2 point,
                                                      size_t waypoint, float offset);

}  // namespace foundation
