/*
 * Works in the frame of the room being left: the path's end is the door's position moved by an
 * inward direction, which is turned with the room but not shifted.
 */
#include "game/world/rooms/Point.h"

#include "game/world/rooms/Room.h"

namespace world {

Point::Point(const DoorPoint& door, Room& roomFrom) : door(door), roomFrom(roomFrom) {}

engine::Vector2 Point::LocalPosition() {
  const engine::Vector2 inwards = SideToDir(OppositeSide(door.Side));
  return WorldToLocal(Position()) + roomFrom->DirWorldToLocal({inwards.x, 0, inwards.y});
}

engine::Vector2 Point::WorldToLocal(engine::Vector3 world) {
  return roomFrom->WorldToLocal(world);
}
engine::Vector3 Point::LocalToWorld(engine::Vector2 local) {
  return roomFrom->LocalToWorld(local);
}

}  // namespace world
