#pragma once
#include <optional>

#include "engine/core/Ray.h"
#include "engine/scene/Component.h"

namespace engine {

// A box that a ray can hit.
class BoxCollider : public Component {
 public:
  Vector3 centre;  // in the object's own space
  Vector3 size = one;
  bool solid = false;  // bodies fall on it

  static void Describe(Description<BoxCollider>& d);
  void OnEnable() override;
  void OnDisable() override;

  // The distance along the ray to the first touch, if any.
  std::optional<float> Hit(const Ray& ray) const;
};

}  // namespace engine
