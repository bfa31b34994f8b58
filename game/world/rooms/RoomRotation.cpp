/*
 * Finds doors of a rotated room, and works out where its footprint lies for a given centre or door
 * position.
 */
#include "game/world/rooms/RoomRotation.h"

namespace world {

const Door* RoomRotation::FindDoor(world::Side side) const {
  for (const Door& door : doors) {
    if (door.Side == side) return &door;
  }
  return nullptr;
}

engine::Rect RoomRotation::GetRectByCenter(engine::Vector2 center) const {
  engine::Rect placed = size;
  placed.SetCentre(center);
  return placed;
}

engine::Rect RoomRotation::GetRectByDoorPoint(engine::Vector2 position, const Door& door) const {
  // A door lies at centre + LocalPosition, so this solves for the centre: a door with offset (0,
  // 8) at (10, 20) gives (10, 12).
  const engine::Vector2 center = position - door.LocalPosition;
  return {size.x + center.x, size.y + center.y, size.width, size.height};
}

std::vector<const Door*> RoomRotation::DoorsExcept(const Door& door) const {
  std::vector<const Door*> others;
  for (const Door& other : doors) {
    if (&other != &door) others.push_back(&other);
  }
  return others;
}

}  // namespace world
