#pragma once
#include <optional>

#include "engine/core/Ray.h"
#include "engine/physics/Collider.h"

namespace engine::Physics {

struct Touch {
  Ref<Object> object;
  Vector3 point;
  float distance;
};

// The nearest collider that a ray meets.
std::optional<Touch> Raycast(const Ray& ray);

// What bodies fall on: a solid box, and the ball around it that tells from afar who may touch it.
struct Ground {
  const BoxCollider* box;
  Vector3 centre;
  float radius;
};

// All in the current world, in the order in which they began to run, where they stood when the frame began.
const std::vector<Ground>& Grounds();

}  // namespace engine::Physics
