#pragma once
#include "engine/navigation/NavMesh.h"
#include "game/world/rooms/RoomFile.h"

namespace rooms {

// The walkable ground of a room without the space taken by its items, plus a piece behind each door.
engine::NavGround GroundOf(const world::RoomFile& room);

std::vector<std::byte> BakeRoom(const world::RoomFile& room);

}  // namespace rooms
