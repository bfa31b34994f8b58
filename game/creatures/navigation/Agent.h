#pragma once
#include "engine/core/Ref.h"
#include "engine/core/Vector.h"

namespace creatures {

// A point to walk to, on the ground of the hero's room and in its frame: a door, an entrance. The moving kind is a
// creature's place there.
class Agent : public engine::Referable {
 public:
  explicit Agent(std::string name) : Name(std::move(name)) {}
  virtual ~Agent() = default;
  virtual bool IsStatic() const { return true; }

  engine::Vector2 LocalPosition() const { return {LocalPosition3D.x, LocalPosition3D.z}; }

  std::string Name;
  engine::Vector3 LocalPosition3D;
  bool IsActive = false;  // registered
};

}  // namespace creatures
