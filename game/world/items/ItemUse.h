#pragma once

namespace world {

class EnemiesGenerator;
class RoomItem;

// What happens when the hero breaks or opens an item: a barrel may contain gold, a chest contains loot, an obelisk
// calls its guards, and so on. `enemies` is null in a location without monsters.
void UseItem(RoomItem& item, EnemiesGenerator* enemies);

}  // namespace world
