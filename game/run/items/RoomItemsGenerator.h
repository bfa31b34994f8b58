#pragma once
#include <optional>

#include "engine/core/Random.h"
#include "engine/core/Ref.h"
#include "engine/scene/Routine.h"
#include "game/run/RunContext.h"

namespace world {
class PlacedRooms;
class Room;
class RoomNode;
}  // namespace world

namespace run {

// Fills the rooms of a run with items, such as obstacles, barrels and chests. A room has a placeholder for each item.
//
// The first rooms of the main path are filled immediately, and so are special rooms, such as that of the boss. Later
// rooms are filled a few items at a time before the hero gets there, so that no frame takes too long.
class RoomItemsGenerator : public engine::Referable {
 public:
  RoomItemsGenerator(const world::PlacedRooms& placedRooms, const RunContext& context)
      : placedRooms(placedRooms), context(context) {}

  // The room has its own seed, so that random draws elsewhere don't affect it.
  void Spawn(const world::RoomNode& node, int seed);

 private:
  static engine::Routine SpawnItems(world::Room& room, engine::Ref<RoomItemsGenerator> self, bool immediately,
                                    std::optional<int> entranceDoor, engine::Random random);
  bool IsHeroIn(const world::Room& room) const;

  const world::PlacedRooms& placedRooms;
  RunContext context;
  int mainRooms = 0;  // rooms of the main path so far
};

}  // namespace run
