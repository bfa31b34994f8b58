#pragma once
#include <map>
#include <memory>

#include "game/config/Theme.h"
#include "game/run/pools/LocationPool.h"
#include "game/world/rooms/RoomFile.h"

namespace world {
class Room;
}

namespace run {

// The rooms that a run can use, all of the same theme. Tests override it to supply their own.
class RoomPool : public LocationPool {
 public:
  engine::Routine Load(config::Theme newTheme, bool isArena);  // arenas have rooms of their own

  // What a dungeon is built from: the common rooms, and the smallest branch among them.
  virtual std::vector<std::shared_ptr<const world::RoomFile>> CommonRooms();
  virtual std::shared_ptr<const world::RoomFile> MinimalRoom();

  virtual world::Room& GetRoom(const std::string& name);  // a common room
  virtual world::Room& GetRoom(world::RoomTypes type);    // a special room; for the boss, always the same one
  virtual void PutRoom(world::Room& room);

  // For RoomItemPool
  config::Theme Theme() const { return theme; }
  using Rooms = std::vector<engine::Ref<world::Room>>;
  Rooms TemplatesOf(world::RoomTypes type) const;  // for a maze, boss rooms too

 private:
  void UnloadOtherThemes() const;
  void CopyBonusRooms();
  const world::Room& Template(const std::string& address) const;  // of a common room
  const world::Room& RandomTemplate(world::RoomTypes type) const;

  config::Theme theme{};
  Rooms templates;
  std::map<std::string, Copies<world::Room>, std::less<>> common;  // by the address of their template
  engine::Ref<world::Room> bossRoom;
  std::map<world::RoomTypes, Copies<world::Room>> special;  // all others
};

}  // namespace run
