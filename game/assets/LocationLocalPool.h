#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "game/world/InteractiveType.h"
#include "game/world/ItemType.h"

namespace world {
class InteractiveRoomItem;
class Room;
class RoomItem;
struct RoomFile;
}  // namespace world

namespace assets {

// The rooms and things of the loaded location. What is handed out is active; what comes back must be given by the same
// kind of call. Tests hand out rooms of their own.
class LocationLocalPool : public engine::Component {
 public:
  // What the floor is made of: the common rooms, and the smallest dead end among them.
  virtual std::vector<std::shared_ptr<const world::RoomFile>> CommonRooms() = 0;
  virtual std::shared_ptr<const world::RoomFile> MinimalRoom() = 0;

  virtual world::Room& GetRoom(const std::string& name) = 0;  // a common one
  virtual world::Room& GetBossRoom() = 0;
  virtual world::Room& GetBonusRoom() = 0;
  virtual void PutRoom(world::Room& room) = 0;  // of any kind

  // None if the location has nothing of that kind.
  virtual world::RoomItem* GetRoomItem(world::ItemType type, engine::Vector2 size) = 0;
  virtual world::InteractiveRoomItem* GetInteractiveRoomItem(world::InteractiveType type) = 0;
  virtual void PutRoomItem(world::RoomItem& item) = 0;  // of any type
};

}  // namespace assets
