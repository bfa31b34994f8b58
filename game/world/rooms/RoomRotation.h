#pragma once
#include <vector>

#include "engine/core/Record.h"
#include "engine/core/Rect.h"
#include "game/world/rooms/Side.h"

namespace world {

struct RoomFile;

// An opening in a room's outer wall, two cells wide. Doors are told apart by identity.
struct Door {
  engine::Vector2 LocalPosition;  // its middle, seen from the room's centre
  float Height = 0;               // of the sill, above the room's base
  world::Side Side{};
  int Index = 0;  // the same in all four rotations
  MEMBERS(LocalPosition, Height, Side, Index)
};

// A place on the floor plane where two doors meet.
struct DoorPoint {
  world::Side Side{};
  engine::Vector2 Position2D;
  float Height = 0;
};

// One of the four ways in which a room can be laid on the floor plane. It belongs to its room's file and stays where
// it is, so that rotations and doors can be pointed to.
struct RoomRotation {
  const RoomFile* Room = nullptr;
  float Angle = 0;    // of the placed room, clockwise seen from above
  int Index = 0;      // quarter turns
  engine::Rect Size;  // the footprint about the room's centre
  std::vector<Door> Doors;

  const Door* FindDoor(world::Side side) const;  // the first one there
  engine::Rect GetRectByCenter(engine::Vector2 center) const;
  // The footprint when that door lies on the point.
  engine::Rect GetRectByDoorPoint(const DoorPoint& point, const Door& door) const;
  engine::Rect GetRectByDoorPoint(const DoorPoint& point) const;  // with the first door on the point's side
  std::vector<const Door*> GetResultDoorsExceptOne(const Door& door) const;
};

}  // namespace world
