#pragma once
#include <vector>

#include "engine/core/Vector.h"

namespace engine {
class BoxCollider;
}

namespace engine::Physics {

// What bodies fall on: a solid box, and how far it reaches along the axes of the world, which tells quickly who may
// touch it.
struct Ground {
  const BoxCollider* box;
  Vector3 centre, reach;
  bool IsNear(Vector3 point, float distance) const {
    const Vector3 way = point - centre;
    return std::abs(way.x) <= reach.x + distance && std::abs(way.y) <= reach.y + distance &&
           std::abs(way.z) <= reach.z + distance;
  }
};

// All in the current world, in the order in which they began to run, where they stood when the frame began.
const std::vector<Ground>& Grounds();

}  // namespace engine::Physics
