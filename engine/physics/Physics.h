#pragma once
#include <vector>

#include "engine/core/Vector.h"

namespace engine {
class BoxCollider;
}

namespace engine::Physics {

// A solid box that bodies can fall on, with its world-space bounds to reject distant bodies quickly.
struct Ground {
  const BoxCollider* box;
  Vector3 centre, reach;
  bool IsNear(Vector3 point, float distance) const {
    const Vector3 way = point - centre;
    return std::abs(way.x) <= reach.x + distance && std::abs(way.y) <= reach.y + distance &&
           std::abs(way.z) <= reach.z + distance;
  }
};

// All solid boxes in the current world, in the order in which they were enabled. Rebuilt once per frame, and after
// boxes are enabled or disabled.
const std::vector<Ground>& Grounds();

}  // namespace engine::Physics
