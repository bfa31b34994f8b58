/*
 * Gives the hero's path a target in front of an exit door and leaves the conversion between frames
 * to the room.
 */
#include "game/world/rooms/ExitDoor.h"

#include "game/world/rooms/Room.h"

namespace world {

ExitDoor::ExitDoor(const DoorPoint& door, Room& room) : door(door), room(room) {}

engine::Vector2 ExitDoor::LocalPosition() {
  const engine::Vector2 oneUnitInwards = SideToDir(OppositeSide(door.side));
  // The step is converted as a direction, so that the room's position is only applied once.
  return WorldToLocal(Position()) + room->DirWorldToLocal({oneUnitInwards.x, 0, oneUnitInwards.y});
}

engine::Vector2 ExitDoor::WorldToLocal(engine::Vector3 world) {
  return room->WorldToLocal(world);
}
engine::Vector3 ExitDoor::LocalToWorld(engine::Vector2 local) {
  return room->LocalToWorld(local);
}

}  // namespace world
