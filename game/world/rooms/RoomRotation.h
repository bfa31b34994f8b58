#pragma once
#include <vector>

#include "engine/core/Record.h"
#include "engine/core/Rect.h"
#include "game/world/rooms/Side.h"

namespace world {

struct RoomFile;

// An opening in a room's outer wall, two cells wide. Doors are compared by address.
struct Door {
  engine::Vector2 LocalPosition;  // its middle, relative to the room's centre
  float Height = 0;               // of the sill, above the room's base
  world::Side Side{};
  int Index = 0;  // the same in all four rotations
  MEMBERS(LocalPosition, Height, Side, Index)
};

// The position of a door in the world.
struct DoorPoint {
  Side side{};  // of the room that the door belongs to
  engine::Vector2 position2D;
  float height = 0;
};

// One of the four rotations in which a room can be placed. It is part of the room's file and never moves in memory, so
// pointers to rotations and doors stay valid.
struct RoomRotation {
  const RoomFile* room = nullptr;
  float angle = 0;    // degrees clockwise, seen from above
  int index = 0;      // quarter turns
  engine::Rect size;  // footprint, relative to the room's centre
  std::vector<Door> doors;

  const Door* FindDoor(world::Side side) const;  // the first one on that side, or null
  engine::Rect GetRectByCenter(engine::Vector2 center) const;
  // The footprint of the room if `door` is at this position.
  engine::Rect GetRectByDoorPoint(engine::Vector2 position, const Door& door) const;
  std::vector<const Door*> DoorsExcept(const Door& door) const;
};

}  // namespace world
