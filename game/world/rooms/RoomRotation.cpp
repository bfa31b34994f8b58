#include "game/world/rooms/RoomRotation.h"

#include <stdexcept>

namespace world {

const Door* RoomRotation::FindDoor(world::Side side) const {
  for (const Door& door : Doors) {
    if (door.Side == side) return &door;
  }
  return nullptr;
}

engine::Rect RoomRotation::GetRectByCenter(engine::Vector2 center) const {
  engine::Rect placed = Size;
  placed.SetCentre(center);
  return placed;
}

engine::Rect RoomRotation::GetRectByDoorPoint(const DoorPoint& point, const Door& door) const {
  const engine::Vector2 center = point.Position2D - door.LocalPosition;
  return {Size.x + center.x, Size.y + center.y, Size.width, Size.height};
}

engine::Rect RoomRotation::GetRectByDoorPoint(const DoorPoint& point) const {
  if (const Door* door = FindDoor(point.Side)) return GetRectByDoorPoint(point, *door);
  throw std::runtime_error("The room has no door on that side");
}

std::vector<const Door*> RoomRotation::GetResultDoorsExceptOne(const Door& door) const {
  std::vector<const Door*> others;
  for (const Door& other : Doors) {
    if (&other != &door) others.push_back(&other);
  }
  return others;
}

}  // namespace world
