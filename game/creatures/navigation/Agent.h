#pragma once
#include "engine/core/Ref.h"
#include "engine/core/Vector.h"

namespace creatures {

// A point to walk to in the hero's room, such as a door or an entrance. Positions are room-local. A `DynamicAgent` is
// the moving kind and belongs to a creature.
class Agent : public engine::Referable {
 public:
  explicit Agent(std::string name) : Name(std::move(name)) {}
  virtual ~Agent() = default;
  virtual bool IsStatic() const { return true; }

  engine::Vector2 LocalPosition() const { return {LocalPosition3D.x, LocalPosition3D.z}; }

  std::string Name;
  engine::Vector3 LocalPosition3D;
  bool IsActive = false;  // registered with `NavData`
};

}  // namespace creatures
