#pragma once
#include "tools/rooms/Blueprint.h"

namespace rooms {

struct BuiltRoom {
  std::shared_ptr<world::RoomFile> room;
  engine::Mesh stone;  // floor, walls, stairs and cliffs, as in the room's model
  std::vector<std::byte> navigation;
};

// Builds everything that the game needs to know about a room. The same drawing in a file of the same name always gives
// the same room. Its theme only changes what it looks like.
BuiltRoom BuildRoom(const Blueprint& blueprint);

}  // namespace rooms
