#pragma once
#include "tools/rooms/Blueprint.h"

namespace rooms {

struct BuiltRoom {
  std::shared_ptr<world::RoomFile> room;
  std::vector<std::byte> navigation;
};

// Everything that the game reads of a room. The same drawing under the same name gives the same room.
BuiltRoom BuildRoom(const Blueprint& blueprint);

}  // namespace rooms
