#pragma once
#include "engine/navigation/NavMesh.h"
#include "game/world/rooms/RoomFile.h"

namespace rooms {

// What one can walk on in a room, its items left out, and a piece of what lies behind each door.
engine::NavGround GroundOf(const world::RoomFile& room);

std::vector<std::byte> BakeRoom(const world::RoomFile& room);

}  // namespace rooms
