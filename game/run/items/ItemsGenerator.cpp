#include "game/run/items/ItemsGenerator.h"

#include "game/app/Session.h"
#include "game/creatures/hero/Player.h"
#include "game/run/items/ItemPlacement.h"
#include "game/world/floorplan/PlacedRooms.h"
#include "game/world/rooms/Room.h"

namespace run {

using world::ItemSlot;
using world::Room;
using world::RoomInfo;

void ItemsGenerator::Spawn(const RoomInfo& roomInfo, int seed) {
  constexpr int firstRooms = 4;
  if (roomInfo.IsMain) ++mainRooms;
  const bool immediately = !roomInfo.IsMain || mainRooms <= firstRooms;

  std::optional<int> entranceDoor;
  if (placedRooms.HeroWalksInto(roomInfo)) entranceDoor = roomInfo.EntranceDoorIndex();
  SpawnItems(*roomInfo.Room(), *this, immediately, entranceDoor, engine::Random(seed));
}

// This routine belongs to the room, and is stopped when the room returns to its pool. It is static, because the run may
// end during a pause, and the generator with it.
engine::Routine ItemsGenerator::SpawnItems(Room& room, engine::Ref<ItemsGenerator> self, bool immediately,
                                           std::optional<int> entranceDoor, engine::Random random) {
  constexpr int itemsBetweenPauses = 3;
  constexpr float pause = 0.1f;  // seconds
  int spawned = 0;
  for (ItemSlot& slot : room.items) {
    SpawnItem(self->context, room, slot, entranceDoor, random);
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

bool ItemsGenerator::IsHeroIn(const Room& room) const {
  const auto* hero = app::FindInSession<creatures::Player>();
  return hero && hero->CurrentRoom() == &room;
}

}  // namespace run
