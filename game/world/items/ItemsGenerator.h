#pragma once
#include "engine/core/Random.h"
#include "engine/core/Ref.h"
#include "engine/scene/Routine.h"
#include "game/world/items/PropsThemes.h"
#include "game/world/level/LevelContext.h"
#include "game/world/rooms/Room.h"

namespace world {

class Level;
class RoomInfo;

// Puts items on a room's placeholders. The first rooms of a run, the hero's room and special rooms are filled
// immediately, others a few items at a time. Chests and other usable items appear at random, and only in rooms with
// monsters; otherwise an obstacle takes their place.
class ItemsGenerator : public engine::Referable {
 public:
  ItemsGenerator(const Level& level, const LevelContext& context) : level(level), context(context) {}

  // The room has its own seed, so that random draws elsewhere don't affect it.
  void Spawn(const RoomInfo& roomInfo, int seed);

 private:
  struct Filling {
    int roomID;
    int door;  // index of the hero's entrance, or -1
    engine::Random random;
    int interactives = 0;  // placed so far
  };

  static engine::Routine SpawnItems(Room& room, engine::Ref<ItemsGenerator> self, Filling filling, bool immediately);
  bool IsImmediatelySpawn(const Room& room);  // also counts the first rooms, so call it only once for each
  bool IsHeroIn(const Room& room) const;

  void SpawnOneItem(Room& room, RoomItemPlaceholder& placeholder, Filling& filling);
  RoomItem* GetItem(Room& room, RoomItemPlaceholder& placeholder, Filling& filling);
  bool BecomesObstacle(const Room& room, const RoomItemPlaceholder& placeholder, Filling& filling) const;

  const Level& level;
  LevelContext context;
  int immediatelyRoomCounter = 0;
};

}  // namespace world
