#pragma once

namespace world {
class RoomItem;
}

namespace run {

class EnemiesGenerator;

// What happens when the hero breaks or opens an item: a barrel may contain gold, a chest contains loot, an obelisk
// calls its guards, and so on. `enemies` is null in a location without monsters.
void UseRoomItem(world::RoomItem& item, EnemiesGenerator* enemies);

}  // namespace run
