#pragma once
#include <optional>

#include "engine/core/Random.h"
#include "engine/core/Ref.h"
#include "engine/scene/Routine.h"
#include "game/world/items/PropsThemes.h"
#include "game/world/level/LevelContext.h"
#include "game/world/rooms/Room.h"

namespace world {

class Level;
class RoomInfo;

// Fills rooms with items: obstacles, barrels to smash, and interactive items such as chests.
//
// A room has a placeholder for each item, which says what kind of item belongs there. If that is an interactive item,
// an obstacle often takes its place. This depends on how far the player is in the tutorial:
//
//   Lesson about them   Interactive items
//   not begun           none
//   in progress         the entrance of a bonus room, once in each room; none in boss rooms
//   completed           at random, but only in ordinary rooms that come after the hero's first one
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
    bool isAfterFirst;  // an ordinary room that comes after the hero's first one
    int entranceDoor;   // index of the door that the hero comes in by, or -1
    engine::Random random;
    bool hasInteractiveItem = false;  // only matters during the lesson
  };

  static engine::Routine SpawnItems(Room& room, engine::Ref<ItemsGenerator> self, Filling filling);
  bool IsHeroIn(const Room& room) const;
  void SpawnOneItem(Room& room, RoomItemPlaceholder& placeholder, Filling& filling);
  // Returns nullopt if no interactive item appears. `luck` is a random number from 0 to 1.
  std::optional<config::InteractiveType> ChooseInteractive(const Room& room, const RoomItemPlaceholder& placeholder,
                                                           const Filling& filling, float luck) const;
  void ChooseProps(Room& room, engine::Random& random) const;

  const Level& level;
  LevelContext context;
  int filledRooms = 0;  // without special rooms
};

}  // namespace world
