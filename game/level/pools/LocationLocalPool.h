#pragma once
#include <memory>
#include <string>
#include <vector>

#include "game/config/InteractiveType.h"
#include "game/level/pools/LocationPool.h"
#include "game/world/items/ItemType.h"

namespace creatures {
class BaseMonster;
}
namespace world {
class InteractiveRoomItem;
class Room;
class RoomItem;
enum class RoomTypes;
struct RoomFile;
}  // namespace world

namespace level {

class ItemsResourcePool;
class RoomsResourcePool;

// The rooms and items of the loaded location, which are active when they are taken out. Tests override it to supply
// their own rooms.
class LocationLocalPool : public engine::Component {
 public:
  // Loading steps, in this order
  void Init(const LocationContext& context);
  engine::Routine LoadRooms();
  engine::Routine LoadItems();

  // What a floor is built from: the common rooms, and the smallest branch among them.
  virtual std::vector<std::shared_ptr<const world::RoomFile>> CommonRooms();
  virtual std::shared_ptr<const world::RoomFile> MinimalRoom();

  virtual world::Room& GetRoom(const std::string& name);  // a common room
  virtual world::Room& GetRoom(world::RoomTypes type);    // a special room
  virtual void PutRoom(world::Room& room);                // any kind of room

  // Returns null if the location has no such item.
  virtual world::RoomItem* GetRoomItem(world::ItemType type, engine::Vector2 size);
  virtual world::InteractiveRoomItem* GetInteractiveRoomItem(config::InteractiveType type);
  virtual void PutRoomItem(world::RoomItem& item);  // any type of item

  // Bosses aren't pooled: each is loaded by its address and unloaded with the location. It is inactive at first.
  using Boss = engine::Ref<creatures::BaseMonster>;
  engine::Operation<Boss> SpawnBoss(const std::string& address);

 private:
  engine::Routine CopyBoss(engine::Operation<engine::Ref<engine::Object>> original, engine::Operation<Boss> result);

  assets::ResourceManager* resources = nullptr;
  engine::Ref<RoomsResourcePool> roomsResourcePool;
  engine::Ref<ItemsResourcePool> itemsResourcePool;
};

}  // namespace level
