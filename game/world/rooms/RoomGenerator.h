#pragma once
#include <memory>

#include "game/world/items/ItemsGenerator.h"
#include "game/world/level/EnemiesGenerator.h"

namespace world {

// Takes rooms from the pools, places them and fills them.
class RoomGenerator {
 public:
  RoomGenerator(const Level& level, const LevelContext& context);

  Room& GetRoom(const RoomRotation& roomRotation, engine::Vector2 position, float height);
  Room& GetRoom(RoomTypes type, engine::Vector2 position);  // a special room

  void FillRoom(const RoomInfo& roomInfo, bool isEnemiesRequired = true);
  EnemiesGenerator* Enemies() const { return enemiesGenerator.get(); }  // null in a location without monsters

 private:
  LevelContext context;
  ItemsGenerator itemsGenerator;
  std::unique_ptr<EnemiesGenerator> enemiesGenerator;
};

}  // namespace world
