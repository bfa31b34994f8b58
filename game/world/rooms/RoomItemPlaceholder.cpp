/*
 * Checks a placeholder against the entrance door; a dependent one that lists no doors is never
 * used.
 */
#include "game/world/rooms/RoomItemPlaceholder.h"

#include <algorithm>

namespace world {

bool RoomItemPlaceholder::IsUsedWhenEntering(int door) const {
  return !dependsOnEntrance || std::ranges::find(entrances, door) != entrances.end();
}

}  // namespace world
