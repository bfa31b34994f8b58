#pragma once
#include <map>
#include <string>

#include "engine/core/Ref.h"
#include "engine/scene/Routine.h"
#include "game/world/pools/Waiting.h"
#include "game/world/rooms/RoomFile.h"

namespace world {

class RoomsResourceHolder;
class Room;

// Rooms that wait to be placed, made ahead of time from the templates of the holder beside it. What it hands out still
// sleeps, and so must what it takes back.
class RoomsResourcePool : public engine::Component {
 public:
  engine::Routine PreloadPrefabs();

  Room& GetRoom(const std::string& path);
  Room& GetRoom(RoomTypes type);  // a special one; that of the boss is always the same
  void PutRoom(Room& room);

 private:
  void PreloadBonusRooms();
  const RoomsResourceHolder& Originals(std::string_view wanted) const;

  engine::Ref<RoomsResourceHolder> resourceHolder;
  std::map<std::string, Waiting<Room>, std::less<>> common;  // by the address of the template
  std::map<RoomTypes, Waiting<Room>> special;
  engine::Ref<Room> bossRoom;
};

}  // namespace world
