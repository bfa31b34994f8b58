#pragma once
#include <map>
#include <memory>

#include "game/config/LevelClass.h"
#include "game/level/pools/LocationPool.h"
#include "game/world/rooms/RoomFile.h"

namespace world {
class Room;
}

namespace level {

// The rooms that a run can use, all of the same level theme. Arenas have rooms of their own.
class RoomsResourcePool : public LocationPool {
 public:
  static void Describe(engine::Description<RoomsResourcePool>& d);
  engine::Routine Load();

  // The templates. For a maze, these include the boss rooms.
  using Rooms = std::vector<engine::Ref<world::Room>>;
  Rooms TemplatesOf(world::RoomTypes type) const;
  const world::Room& Template(const std::string& path) const;  // of a common room, by its address

  // Rooms are inactive when they are taken out, and must be inactive when they are put back.
  world::Room& GetRoom(const std::string& path);  // a common room, by the address of its template
  world::Room& GetRoom(world::RoomTypes type);    // a special room; for the boss, always the same one
  void PutRoom(world::Room& room);

  config::LevelClass LevelClass{};

 private:
  void UnloadOtherThemes() const;
  void CopyBonusRooms();
  const world::Room& RandomTemplate(world::RoomTypes type) const;

  Rooms templates;
  std::map<std::string, Copies<world::Room>, std::less<>> common;  // by the address of their template
  engine::Ref<world::Room> bossRoom;
  std::map<world::RoomTypes, Copies<world::Room>> special;  // all others
};

}  // namespace level
