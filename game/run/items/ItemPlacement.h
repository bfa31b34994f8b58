#pragma once
#include <optional>

#include "engine/core/Random.h"

namespace world {
class Room;
struct RoomItemSlot;
}  // namespace world

namespace run {

struct RunContext;

// Makes an item appear in a room. The slot says where, and what kind of item belongs there. The item comes from
// the pool, and is rotated at random. If the pool has none of this kind and size, the place stays empty.
//
// `entranceDoor` is the index of the door that the hero walks in by; nullopt if they don't walk into this room. It
// matters for interactive items, such as chests. See `ChooseInteractiveItem`.
void SpawnRoomItem(const RunContext& context, world::Room& room, world::RoomItemSlot& slot,
                   std::optional<int> entranceDoor, engine::Random& random);

}  // namespace run
