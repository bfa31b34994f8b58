#pragma once
#include <map>
#include <string>

#include "engine/core/Ref.h"
#include "engine/scene/Routine.h"
#include "game/world/pools/InactiveCopies.h"
#include "game/world/rooms/RoomFile.h"

namespace world {

class RoomsResourceHolder;
class Room;

// A pool of rooms, copied in advance from the templates in RoomsResourceHolder. Rooms are inactive when they are taken
// out, and must be inactive when they are put back.
class RoomsResourcePool : public engine::Component {
 public:
  engine::Routine PreloadPrefabs();

  Room& GetRoom(const std::string& path);
  Room& GetRoom(RoomTypes type);  // a special room; for the boss, always the same one
  void PutRoom(Room& room);

 private:
  void PreloadBonusRooms();
  const RoomsResourceHolder& Originals(std::string_view requested) const;  // `requested` is for the error message

  engine::Ref<RoomsResourceHolder> resourceHolder;
  std::map<std::string, InactiveCopies<Room>, std::less<>> common;  // by template address
  std::map<RoomTypes, InactiveCopies<Room>> special;
  engine::Ref<Room> bossRoom;
};

}  // namespace world
