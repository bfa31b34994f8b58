#pragma once
#include "engine/core/Ref.h"
#include "game/foundation/IPlaceable.h"
#include "game/world/rooms/RoomRotation.h"

namespace world {

class Room;

// The door by which the hero will leave their room. The hero's path must end inside the room, so they don't walk to the
// door itself, but to a point in front of it.
class ExitDoor : public engine::Referable, public foundation::IPlaceable {
 public:
  ExitDoor(const DoorPoint& door, Room& room);

  engine::Vector2 Outwards() const { return SideToDir(door.side); }  // the direction in which it leaves the room

  // Where the door is
  engine::Vector3 Position() const override { return {door.position2D.x, 0, door.position2D.y}; }
  engine::Vector2 Position2D() const override { return door.position2D; }

  // Where the hero walks to: one unit in front of the door. So this isn't `Position` in the room's frame.
  engine::Vector2 LocalPosition() override;

  float Radius() const override { return 1; }  // required by IPlaceable, but not used for doors
  engine::Vector2 WorldToLocal(engine::Vector3 world) override;
  engine::Vector3 LocalToWorld(engine::Vector2 local) override;

 private:
  DoorPoint door;
  engine::Ref<Room> room;
};

}  // namespace world
