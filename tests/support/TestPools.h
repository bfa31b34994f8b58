#pragma once
#include <map>

#include "engine/scene/World.h"
#include "game/run/pools/RoomItemPool.h"
#include "game/run/pools/RoomPool.h"
#include "game/world/rooms/Room.h"

// A pool with the rooms from TestRooms(), and one room of each special type.
class TestRoomsPool : public run::RoomPool {
 public:
  std::vector<std::shared_ptr<const world::RoomFile>> CommonRooms() override;
  std::shared_ptr<const world::RoomFile> MinimalRoom() override;

  world::Room& GetRoom(const std::string& name) override;
  world::Room& GetRoom(world::RoomTypes type) override;
  void PutRoom(world::Room& room) override;

  int roomsOut = 0;                                      // currently out of the pool
  std::vector<world::RoomItemPlaceholder> placeholders;  // in every room

 private:
  void MakeTemplates();

  engine::Scene templates{"Templates"};  // its objects are inactive
  std::map<std::string, world::Room*> rooms;
  std::map<std::string, std::vector<world::Room*>> pooled;
};

// A pool with empty items of every kind.
class TestItemsPool : public run::RoomItemPool {
 public:
  world::RoomItem* GetItem(world::ItemType type, engine::Vector2 size) override;
  world::InteractiveRoomItem& GetInteractiveItem(config::InteractiveType type) override;
  void PutItem(world::RoomItem& item) override;

  int itemsOut = 0;  // currently out of the pool
};
