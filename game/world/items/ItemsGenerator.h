#pragma once
#include <optional>

#include "engine/core/Random.h"
#include "engine/core/Ref.h"
#include "engine/scene/Routine.h"
#include "game/world/level/LevelContext.h"
#include "game/world/rooms/Room.h"

namespace world {

class Level;
class RoomInfo;

// Fills rooms with items: obstacles, barrels to smash, and interactive items such as chests. A room has a placeholder
// for each item, which says what kind of item belongs there.
//
// Special rooms, such as that of the boss, and the first rooms of a run are filled immediately. Later ones are filled a
// few items at a time before the hero gets there, so that no frame takes too long.
class ItemsGenerator : public engine::Referable {
 public:
  ItemsGenerator(const Level& level, const LevelContext& context) : level(level), context(context) {}

  // The room has its own seed, so that random draws elsewhere don't affect it.
  void Spawn(const RoomInfo& roomInfo, int seed);

 private:
  // What has to be known about a room until all its items have appeared.
  struct Filling {
    bool immediately;
    std::optional<int> entranceDoor;  // index of the door that the hero walks in by; nullopt if they don't
    engine::Random random;
  };

  static engine::Routine SpawnItems(Room& room, engine::Ref<ItemsGenerator> self, Filling filling);
  bool IsHeroIn(const Room& room) const;
  void SpawnOneItem(Room& room, RoomItemPlaceholder& placeholder, Filling& filling);
  RoomItem* TakeItem(const Room& room, RoomItemPlaceholder& placeholder, const Filling& filling, float luck) const;
  void ChooseProps(Room& room, engine::Random& random) const;

  const Level& level;
  LevelContext context;
  int filledRooms = 0;  // without special rooms
};

}  // namespace world
