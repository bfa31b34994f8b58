#pragma once
#include <memory>

#include "game/config/LevelClass.h"
#include "game/world/pools/ResourceHolder.h"
#include "game/world/rooms/RoomFile.h"

namespace world {

class Room;

// The room templates of a location's level theme. Arenas have rooms of their own.
class RoomsResourceHolder : public ResourceHolder {
 public:
  static void Describe(engine::Description<RoomsResourceHolder>& d);
  engine::Routine Load();

  using Rooms = std::vector<engine::Ref<Room>>;
  Rooms RoomsOf(RoomTypes type) const;  // for a maze, boss rooms too

  Room& GetRoom(const std::string& path) const;  // a common room, by its address
  Room& GetRoom(RoomTypes type) const;           // a random special room

  config::LevelClass LevelClass{};

 private:
  void UnloadOtherThemes() const;

  Rooms rooms;
};

}  // namespace world
