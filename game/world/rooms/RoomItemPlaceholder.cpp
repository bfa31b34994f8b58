#include "game/world/rooms/RoomItemPlaceholder.h"

#include <algorithm>

namespace world {

bool RoomItemPlaceholder::FitsDoor(int door) const {
  return !attachedToDoors || std::ranges::find(doorsAttached, door) != doorsAttached.end();
}

}  // namespace world
