#pragma once
#include "engine/core/Vector.h"

namespace foundation {

// Anything that has a position in a room. On the floor plane, (x, y) is the world's (x, z). Local positions are in the
// room's own frame, with its centre as the origin.
struct IPlaceable {
  virtual ~IPlaceable() = default;
  virtual bool IsInRoom() const { return true; }  // false before it is placed. Then it has no local position
  virtual engine::Vector2 LocalPosition() = 0;
  virtual engine::Vector3 Position() const = 0;
  virtual engine::Vector2 Position2D() const = 0;
  virtual float Radius() const = 0;
  virtual IPlaceable* Opponent() { return nullptr; }  // the enemy it is fighting, which the camera keeps in view
  virtual bool IsInFight() const { return false; }    // then the camera stays with it
  virtual engine::Vector2 WorldToLocal(engine::Vector3 world) = 0;
  virtual engine::Vector3 LocalToWorld(engine::Vector2 local) = 0;
};

}  // namespace foundation
