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

// What runs in the current world, in the order in which it began to.
const std::vector<Collider*>& Colliders();

}  // namespace engine::Physics
