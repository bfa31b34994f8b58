#pragma once
#include <memory>
#include <string>
#include <vector>

#include "game/assets/ResourceHolder.h"
#include "game/world/InteractiveType.h"
#include "game/world/ItemType.h"

namespace creatures {
class BaseMonster;
}
namespace world {
class InteractiveRoomItem;
class Room;
class RoomItem;
struct RoomFile;
}  // namespace world

namespace assets {

class ItemsResourceHolder;
class ItemsResourcePool;
class RoomsResourceHolder;
class RoomsResourcePool;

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
  virtual std::vector<std::shared_ptr<const world::RoomFile>> CommonRooms();
  virtual std::shared_ptr<const world::RoomFile> MinimalRoom();

  virtual world::Room& GetRoom(const std::string& name);  // a common one
  virtual world::Room& GetBossRoom();
  virtual world::Room& GetBonusRoom();
  world::Room& GetMazeRoom();  // the portals' fights take place there too
  world::Room& GetTowerRoom();
  virtual void PutRoom(world::Room& room);  // of any kind

  virtual world::RoomItem* GetRoomItem(world::ItemType type, engine::Vector2 size);  // none if it has no such thing
  virtual world::InteractiveRoomItem* GetInteractiveRoomItem(world::InteractiveType type);
  virtual void PutRoomItem(world::RoomItem& item);  // of any type

  // Bosses are not pooled: each is made by its own address and goes with the location. It still sleeps.
  using Boss = engine::Ref<creatures::BaseMonster>;
  engine::Operation<Boss> SpawnBoss(const std::string& address);

 private:
  engine::Routine CopyBoss(engine::Operation<engine::Ref<engine::Object>> original, engine::Operation<Boss> answer);

  ResourceManager* resources = nullptr;
  engine::Ref<assets::RoomsResourceHolder> roomsResourceHolder;
  engine::Ref<assets::RoomsResourcePool> roomsResourcePool;
  engine::Ref<assets::ItemsResourceHolder> itemsResourceHolder;
  engine::Ref<assets::ItemsResourcePool> itemsResourcePool;
};

}  // namespace assets
