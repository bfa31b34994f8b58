#pragma once
#include <memory>

#include "game/run/EnemiesGenerator.h"
#include "game/run/items/RoomItemsGenerator.h"

namespace run {

// Takes rooms from the pool, places them, fills them with items and monsters, and puts everything back.
class RoomGenerator {
 public:
  RoomGenerator(const world::PlacedRooms& placedRooms, const RunContext& context);

  world::Room& GetRoom(const world::RoomRotation& roomRotation, engine::Vector2 position, float height);
  world::Room& GetRoom(world::RoomTypes type, engine::Vector2 position);  // a special room

  void FillRoom(const world::RoomNode& node, bool isEnemiesRequired = true);
  void PutBack(world::Room& room);  // returns the room and everything in it to the pools

  EnemiesGenerator* Enemies() const { return enemiesGenerator.get(); }  // null in a location without monsters

 private:
  void Clear(world::Room& room);

  RunContext context;
  RoomItemsGenerator itemsGenerator;
  std::unique_ptr<EnemiesGenerator> enemiesGenerator;
};

}  // namespace run
