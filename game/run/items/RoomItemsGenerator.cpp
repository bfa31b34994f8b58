#include "game/run/items/RoomItemsGenerator.h"

#include "game/app/Session.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/run/items/ItemPlacement.h"
#include "game/world/floorplan/PlacedRooms.h"
#include "game/world/rooms/Room.h"

namespace run {

using world::Room;
using world::RoomItemSlot;
using world::RoomNode;

void RoomItemsGenerator::Spawn(const RoomNode& node, int seed) {
  constexpr int firstRooms = 4;
  if (node.isMain) ++mainRooms;
  const bool immediately = !node.isMain || mainRooms <= firstRooms;

  std::optional<int> entranceDoor;
  if (placedRooms.HeroWalksInto(node)) entranceDoor = node.EntranceDoorIndex();
  SpawnItems(*node.Room(), *this, immediately, entranceDoor, engine::Random(seed));
}

// This routine belongs to the room, and is stopped when the room returns to its pool. It is static, because the run may
// end during a pause, and the generator with it.
engine::Routine RoomItemsGenerator::SpawnItems(Room& room, engine::Ref<RoomItemsGenerator> self, bool immediately,
                                               std::optional<int> entranceDoor, engine::Random random) {
  constexpr int itemsBetweenPauses = 3;
  constexpr float pause = 0.1f;  // seconds
  int spawned = 0;
  for (RoomItemSlot& slot : room.items) {
    SpawnRoomItem(self->context, room, slot, entranceDoor, random);
    ++spawned;

    const bool isPauseDue = !immediately && spawned % itemsBetweenPauses == 0;
    if (!isPauseDue) continue;
    // If the hero arrives early, all other items follow without a pause: players must not see them appear.
    if (self->IsHeroIn(room)) continue;
    co_await engine::Seconds(pause);
    const bool hasRunEnded = !self;
    if (hasRunEnded) co_return;
  }
  room.OnItemsSpawnEnded();
}

bool RoomItemsGenerator::IsHeroIn(const Room& room) const {
  const auto* hero = app::FindInSession<creatures::HeroBody>();
  return hero && hero->CurrentRoom() == &room;
}

}  // namespace run
