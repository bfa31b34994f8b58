#pragma once
#include "engine/core/Ref.h"
#include "engine/core/Vector.h"

namespace creatures {

// A point to walk to in the hero's room, such as a door or an entrance. Positions are room-local. A `DynamicAgent` is
// the moving kind and belongs to a creature.
class Agent : public engine::Referable {
 public:
  explicit Agent(std::string name) : name(std::move(name)) {}
  virtual ~Agent() = default;
  virtual bool IsStatic() const { return true; }

  engine::Vector2 LocalPosition() const { return {localPosition3D.x, localPosition3D.z}; }

  std::string name;
  engine::Vector3 localPosition3D;
  bool isActive = false;  // registered with `NavData`
};

}  // namespace creatures
