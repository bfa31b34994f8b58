#pragma once
#include "tools/rooms/Blueprint.h"

namespace rooms {

struct BuiltRoom {
  std::shared_ptr<world::RoomFile> room;
  engine::Mesh stone;  // floor, walls, stairs and cliffs, as in the room's model
  std::vector<std::byte> navigation;
};

// Builds everything that the game needs to know about a room. The same drawing and name always give the same room.
BuiltRoom BuildRoom(const Blueprint& blueprint);

}  // namespace rooms
