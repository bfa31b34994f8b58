#pragma once
#include <map>

#include "engine/scene/World.h"
#include "game/world/pools/LocationLocalPool.h"
#include "game/world/rooms/Room.h"

// The rooms of DrawnRooms, one of each kind that stands apart, and bare things of every kind.
class DrawnLocation : public world::LocationLocalPool {
 public:
  std::vector<std::shared_ptr<const world::RoomFile>> CommonRooms() override;
  std::shared_ptr<const world::RoomFile> MinimalRoom() override;

  world::Room& GetRoom(const std::string& name) override;
  world::Room& GetRoom(world::RoomTypes type) override;
  void PutRoom(world::Room& room) override;
  world::RoomItem* GetRoomItem(world::ItemType type, engine::Vector2 size) override;
  world::InteractiveRoomItem* GetInteractiveRoomItem(config::InteractiveType type) override;
  void PutRoomItem(world::RoomItem& item) override;

  // What the level holds at the moment.
  int roomsOut = 0, itemsOut = 0;
  std::vector<world::RoomItemPlaceholder> places;  // in every common room

 private:
  void MakeTemplates();

  engine::Scene templates{"Templates", false};
  std::map<std::string, world::Room*> rooms;
  std::map<std::string, std::vector<world::Room*>> waiting;
};
