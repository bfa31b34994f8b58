#pragma once
#include <vector>

#include "engine/core/Vector.h"

namespace engine {
class BoxCollider;
}

namespace engine::Physics {

// A solid box that bodies can fall on, with its world-space bounds to reject distant bodies quickly.
struct SolidBox {
  const BoxCollider* box;
  Vector3 centre, halfSize;
  bool IsNear(Vector3 point, float distance) const {
    const Vector3 offset = point - centre;
    return std::abs(offset.x) <= halfSize.x + distance && std::abs(offset.y) <= halfSize.y + distance &&
           std::abs(offset.z) <= halfSize.z + distance;
  }
};

// All solid boxes in the current world, in the order in which they were enabled. Rebuilt once per frame, and after
// boxes are enabled or disabled.
const std::vector<SolidBox>& SolidBoxes();

}  // namespace engine::Physics
