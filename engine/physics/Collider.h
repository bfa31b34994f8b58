#pragma once
#include <optional>

#include "engine/core/Ray.h"
#include "engine/core/Rect.h"
#include "engine/scene/Component.h"

namespace engine {

// Something that a ray can hit. Bodies fall on those that are solid.
class Collider : public Component {
 public:
  bool solid = false;
  Vector3 centre;  // in the object's own space

  static void Describe(Description<Collider>& d);
  void OnEnable() override;
  void OnDisable() override;

  // The distance along the ray to the first touch, if any.
  virtual std::optional<float> Hit(const Ray& ray) const = 0;
};

class BoxCollider : public Collider {
 public:
  Vector3 size = one;

  static void Describe(Description<BoxCollider>& d);
  std::optional<float> Hit(const Ray& ray) const override;
};

class SphereCollider : public Collider {
 public:
  float radius = 0.5f;

  static void Describe(Description<SphereCollider>& d);
  std::optional<float> Hit(const Ray& ray) const override;
};

}  // namespace engine
