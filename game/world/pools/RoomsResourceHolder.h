#pragma once
#include <memory>

#include "game/config/LevelClass.h"
#include "game/world/pools/ResourceHolder.h"
#include "game/world/rooms/RoomFile.h"

namespace world {

class Room;

// The rooms of a location's kind. An arena has rooms of its own.
class RoomsResourceHolder : public ResourceHolder {
 public:
  static void Describe(engine::Description<RoomsResourceHolder>& d);
  engine::Routine SynchronizeAssets();

  using Rooms = std::vector<engine::Ref<Room>>;
  Rooms RoomsOf(RoomTypes type) const;  // a maze may also take place in a boss's room

  Room& GetRoom(const std::string& path) const;  // a common one, by its address
  Room& GetRoom(RoomTypes type) const;           // a special one, at random

  config::LevelClass LevelClass{};

 private:
  void ForgetOtherFloors() const;

  Rooms rooms;
};

}  // namespace world
