#pragma once
#include <map>
#include <string>

#include "engine/core/Ref.h"
#include "engine/scene/Routine.h"
#include "game/level/pools/InactiveCopies.h"
#include "game/world/rooms/RoomFile.h"

namespace world {
class Room;
}

namespace level {

class RoomsResourceHolder;

// The rooms that a run can use: copies of the templates in RoomsResourceHolder. They are made in advance, while the
// location is loading. If these aren't enough, another copy is made when it is needed.
//
// Rooms are inactive when they are taken out, and must be inactive when they are put back.
class RoomsResourcePool : public engine::Component {
 public:
  engine::Routine MakeCopies();

  world::Room& GetRoom(const std::string& path);  // a common room, by the address of its template
  world::Room& GetRoom(world::RoomTypes type);    // a special room; for the boss, always the same one
  void PutRoom(world::Room& room);

 private:
  void PreloadBonusRooms();
  const RoomsResourceHolder& Originals() const;

  std::map<std::string, InactiveCopies<world::Room>, std::less<>> common;  // by the address of their template
  engine::Ref<world::Room> bossRoom;
  std::map<world::RoomTypes, InactiveCopies<world::Room>> special;  // all others
};

}  // namespace level
