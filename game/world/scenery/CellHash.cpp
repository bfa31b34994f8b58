#include "game/world/scenery/CellHash.h"

#include <cmath>

#include "game/world/rooms/RoomGrid.h"

namespace world {

unsigned CellHash(engine::Vector2 centre) {
  const int column = static_cast<int>(std::floor(centre.x / RoomGrid::cellSize));
  const int row = static_cast<int>(std::floor(centre.y / RoomGrid::cellSize));
  constexpr int start = 1'000'000'000;  // so that there are no negative numbers west and south of the origin
  return static_cast<unsigned>(start + column * 7 + row * 11);
}

}  // namespace world
