#pragma once
#include <memory>

#include "game/config/LevelClass.h"
#include "game/level/pools/ResourceHolder.h"
#include "game/world/rooms/RoomFile.h"

namespace world {
class Room;
}

namespace level {

// The room templates of a location's level theme. Arenas have rooms of their own.
class RoomsResourceHolder : public ResourceHolder {
 public:
  static void Describe(engine::Description<RoomsResourceHolder>& d);
  engine::Routine Load();

  using Rooms = std::vector<engine::Ref<world::Room>>;
  Rooms RoomsOf(world::RoomTypes type) const;  // for a maze, boss rooms too

  world::Room& GetRoom(const std::string& path) const;  // a common room, by its address
  world::Room& GetRoom(world::RoomTypes type) const;    // a random special room

  config::LevelClass LevelClass{};

 private:
  void UnloadOtherThemes() const;

  Rooms rooms;
};

}  // namespace level
