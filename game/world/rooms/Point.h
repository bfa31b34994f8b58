#pragma once
#include "engine/core/Ref.h"
#include "game/foundation/IPlaceable.h"
#include "game/world/rooms/RoomRotation.h"

namespace world {

// The door by which the hero will leave their room. `Position` is where the door is, and `LocalPosition` is where the
// hero's path to it ends: one step in front of the door, still inside the room.
class Point : public engine::Referable, public foundation::IPlaceable {
 public:
  Point(const DoorPoint& door, Room& roomFrom);

  engine::Vector2 Outwards() const { return SideToDir(door.Side); }  // the direction in which it leaves the room

  Room* CurrentRoom() const override { return roomFrom.Get(); }
  engine::Vector2 LocalPosition() override;
  engine::Vector3 Position() const override { return {door.Position2D.x, 0, door.Position2D.y}; }
  engine::Vector2 Position2D() const override { return door.Position2D; }
  float Radius() const override { return 1; }
  engine::Vector2 WorldToLocal(engine::Vector3 world) override;
  engine::Vector3 LocalToWorld(engine::Vector2 local) override;

 private:
  DoorPoint door;
  engine::Ref<Room> roomFrom;
};

}  // namespace world
