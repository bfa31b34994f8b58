#pragma once
#include <memory>
#include <string>
#include <vector>

#include "game/config/InteractiveType.h"
#include "game/world/pools/ResourceHolder.h"
#include "game/world/things/ItemType.h"

namespace creatures {
class BaseMonster;
}

namespace world {

class ItemsResourceHolder;
class ItemsResourcePool;
class RoomsResourceHolder;
class RoomsResourcePool;
class InteractiveRoomItem;
class Room;
class RoomItem;
enum class RoomTypes;
struct RoomFile;

// The rooms and things of the loaded location. What is handed out is active. Tests hand out rooms of their own.
class LocationLocalPool : public engine::Component {
 public:
  // The steps of a load, in this order
  void Init(const LocationContext& context);
  engine::Routine LoadRoomsResourceHolder();
  engine::Routine LoadRoomsResourcePool();
  engine::Routine LoadItemsResourceHolder();
  engine::Routine LoadItemsResourcePool();

  // What the floor is made of: the common rooms, and the smallest dead end among them.
  virtual std::vector<std::shared_ptr<const RoomFile>> CommonRooms();
  virtual std::shared_ptr<const RoomFile> MinimalRoom();

  virtual Room& GetRoom(const std::string& name);  // a common one
  virtual Room& GetRoom(RoomTypes type);           // one that stands apart
  virtual void PutRoom(Room& room);                // of any kind

  virtual RoomItem* GetRoomItem(ItemType type, engine::Vector2 size);  // none if it has no such thing
  virtual InteractiveRoomItem* GetInteractiveRoomItem(config::InteractiveType type);
  virtual void PutRoomItem(RoomItem& item);  // of any type

  // Bosses are not pooled: each is made by its own address and goes with the location. It still sleeps.
  using Boss = engine::Ref<creatures::BaseMonster>;
  engine::Operation<Boss> SpawnBoss(const std::string& address);

 private:
  engine::Routine CopyBoss(engine::Operation<engine::Ref<engine::Object>> original, engine::Operation<Boss> answer);

  assets::ResourceManager* resources = nullptr;
  engine::Ref<RoomsResourceHolder> roomsResourceHolder;
  engine::Ref<RoomsResourcePool> roomsResourcePool;
  engine::Ref<ItemsResourceHolder> itemsResourceHolder;
  engine::Ref<ItemsResourcePool> itemsResourcePool;
};

}  // namespace world
