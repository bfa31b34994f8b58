#pragma once
#include "game/world/ItemsGenerator.h"

namespace world {

// Takes rooms from the pools, lays them out and fills them.
class RoomGenerator {
 public:
  RoomGenerator(const Level& level, const LevelContext& context) : context(context), itemsGenerator(level, context) {}

  Room& GetRoom(const RoomRotation& roomRotation, engine::Vector2 position, float height);
  Room& GetBossRoom(engine::Vector2 position, float height);
  Room& GetBonusRoom(engine::Vector2 position, float height);

  void FillRoom(const RoomInfo& roomInfo);

 private:
  LevelContext context;
  ItemsGenerator itemsGenerator;
};

}  // namespace world
