#pragma once
#include <vector>

#include "game/world/RoomGrid.h"

namespace rooms {

// A straight piece of wall seen from the floor before it.
struct WallFace {
  engine::Vector2 begin, end;  // at its foot, in the room's frame
  engine::Vector2 inwards;     // away from the wall
  float height = 0;            // of the floor

  float Length() const { return engine::Distance(begin, end); }
  engine::Vector2 At(float way) const { return begin + engine::Normalized(end - begin) * way; }
};

std::vector<WallFace> FindWallFaces(const world::RoomGrid& grid);

}  // namespace rooms
