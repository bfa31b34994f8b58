#pragma once
#include <map>

#include "engine/scene/World.h"
#include "game/level/pools/LocationLocalPool.h"
#include "game/world/rooms/Room.h"

// A pool with the rooms from TestRooms(), one room of each special type, and empty items of every kind.
class TestLocationPool : public level::LocationLocalPool {
 public:
  std::vector<std::shared_ptr<const world::RoomFile>> CommonRooms() override;
  std::shared_ptr<const world::RoomFile> MinimalRoom() override;

  world::Room& GetRoom(const std::string& name) override;
  world::Room& GetRoom(world::RoomTypes type) override;
  void PutRoom(world::Room& room) override;
  world::RoomItem* GetRoomItem(world::ItemType type, engine::Vector2 size) override;
  world::InteractiveRoomItem* GetInteractiveRoomItem(config::InteractiveType type) override;
  void PutRoomItem(world::RoomItem& item) override;

  int roomsOut = 0, itemsOut = 0;                        // currently out of the pool
  std::vector<world::RoomItemPlaceholder> placeholders;  // in every room

 private:
  void MakeTemplates();

  engine::Scene templates{"Templates"};  // its objects are inactive
  std::map<std::string, world::Room*> rooms;
  std::map<std::string, std::vector<world::Room*>> pooled;
};
