#pragma once
#include "engine/core/Vector.h"

namespace world {
class Room;
}

namespace foundation {

// Whatever stands somewhere in a room. On the floor plane (x, y) is the world's (x, z); local positions are in the
// room's own frame, about its centre.
struct IPlaceable {
  virtual ~IPlaceable() = default;
  virtual world::Room* CurrentRoom() const = 0;
  virtual engine::Vector2 LocalPosition() = 0;
  virtual engine::Vector3 Position() const = 0;
  virtual engine::Vector2 Position2D() const = 0;
  virtual float Radius() const = 0;
  virtual IPlaceable* Opponent() const { return nullptr; }  // with whom it is busy, and who has to be seen
  virtual engine::Vector2 WorldToLocal(engine::Vector3 world) = 0;
  virtual engine::Vector3 LocalToWorld(engine::Vector2 local) = 0;
};

}  // namespace foundation
