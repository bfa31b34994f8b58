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

// The rooms that a run can use: copies of the templates in RoomsResourceHolder. They are made in advance, while the
// location is loading. If these aren't enough, another copy is made when it is needed.
//
// Rooms are inactive when they are taken out, and must be inactive when they are put back.
class RoomsResourcePool : public engine::Component {
 public:
  engine::Routine MakeCopies();

  Room& GetRoom(const std::string& path);  // a common room, by the address of its template
  Room& GetRoom(RoomTypes type);           // a special room; for the boss, always the same one
  void PutRoom(Room& room);

 private:
  void PreloadBonusRooms();
  const RoomsResourceHolder& Originals() const;

  std::map<std::string, InactiveCopies<Room>, std::less<>> common;  // by the address of their template
  engine::Ref<Room> bossRoom;
  std::map<RoomTypes, InactiveCopies<Room>> special;  // all others
};

}  // namespace world
