#pragma once
#include <optional>

#include "engine/core/Ray.h"
#include "engine/scene/Component.h"

namespace engine {

// A box for ray casts and, if it is solid, for rigid bodies.
class BoxCollider : public Component {
 public:
  Vector3 centre;  // in local space
  Vector3 size = one;
  bool solid = false;  // rigid bodies collide with it

  static void Describe(Description<BoxCollider>& d);
  void OnEnable() override;
  void OnDisable() override;

  // The distance along the ray to the first hit; empty if it misses.
  std::optional<float> Hit(const Ray& ray) const;
};

}  // namespace engine
