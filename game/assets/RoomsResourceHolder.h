#pragma once
#include <memory>

#include "game/assets/ResourceHolder.h"
#include "game/config/LevelClass.h"
#include "game/world/RoomFile.h"

namespace world {
class Room;
}

namespace assets {

// The rooms of a location's kind. An arena has rooms of its own.
class RoomsResourceHolder : public ResourceHolder {
 public:
  static void Describe(engine::Description<RoomsResourceHolder>& d);
  engine::Routine SynchronizeAssets();

  using Rooms = std::vector<engine::Ref<world::Room>>;
  Rooms RoomsOf(world::RoomTypes type) const;  // a maze may also take place in a boss's room

  world::Room& GetRoom(const std::string& path) const;  // a common one, by its address
  world::Room& GetRoom(world::RoomTypes type) const;    // a special one, at random

  config::LevelClass LevelClass{};

 private:
  Rooms rooms;
};

}  // namespace assets
