#pragma once
#include <memory>

#include "game/world/items/ItemsGenerator.h"
#include "game/world/level/EnemiesGenerator.h"

namespace world {

// Takes rooms from the pool, places them, fills them with items and monsters, and puts everything back.
class RoomGenerator {
 public:
  RoomGenerator(const Floor& floor, const LevelContext& context);

  Room& GetRoom(const RoomRotation& roomRotation, engine::Vector2 position, float height);
  Room& GetRoom(RoomTypes type, engine::Vector2 position);  // a special room

  void FillRoom(const RoomInfo& roomInfo, bool isEnemiesRequired = true);
  void PutBack(Room& room);  // returns the room and everything in it to the pools

  EnemiesGenerator* Enemies() const { return enemiesGenerator.get(); }  // null in a location without monsters

 private:
  void Clear(Room& room);

  LevelContext context;
  ItemsGenerator itemsGenerator;
  std::unique_ptr<EnemiesGenerator> enemiesGenerator;
};

}  // namespace world
