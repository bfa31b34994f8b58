#pragma once
#include <functional>
#include <vector>

#include "engine/core/Vector.h"

namespace run {

// Finds positions for a pack in rings around a point, wherever `checkPosition` allows one. `radius` is that of one pack
// member. Returns fewer than `count` positions if space is short.
std::vector<engine::Vector2> CircularSpawn(engine::Vector2 position, float radius, int count,
                                           const std::function<bool(engine::Vector2 candidate)>& checkPosition);

}  // namespace run
