#pragma once
#include <deque>
#include <map>
#include <string>

#include "engine/core/Ref.h"
#include "engine/scene/Routine.h"
#include "game/world/RoomFile.h"

namespace world {
class Room;
}

namespace assets {

class RoomsResourceHolder;

// Rooms that wait to be placed, made ahead of time from the templates of the holder beside it. What it hands out still
// sleeps, and so must what it takes back.
class RoomsResourcePool : public engine::Component {
 public:
  engine::Routine PreloadPrefabs();
  engine::Event<> OnPrefabsPreloaded;

  world::Room& GetRoom(const std::string& path);
  world::Room& GetRoom(world::RoomTypes type);  // a special one; that of the boss is always the same
  void PutRoom(world::Room& room);

 private:
  using Waiting = std::deque<engine::Ref<world::Room>>;

  void PreloadBonusRooms();
  world::Room& MakeCopy(const world::Room& original);
  static world::Room& TakeFirst(Waiting& waiting);
  const RoomsResourceHolder& Originals(std::string_view wanted) const;

  engine::Ref<RoomsResourceHolder> resourceHolder;
  std::map<std::string, Waiting, std::less<>> common;  // by the address of the template
  std::map<world::RoomTypes, Waiting> special;
  engine::Ref<world::Room> bossRoom;
};

}  // namespace assets
