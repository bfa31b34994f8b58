#pragma once
#include <vector>

#include "game/world/rooms/RoomGrid.h"

namespace rooms {

// A straight piece of wall seen from the floor before it.
struct WallFace {
  engine::Vector2 begin, end;  // at its foot, in the room's frame
  engine::Vector2 inwards;     // away from the wall
  float height = 0;            // of the floor
  bool isInDoor = false;
  bool isLow = false;  // too low for what hangs or leans there

  float Length() const { return engine::Distance(begin, end); }
  engine::Vector2 At(float way) const { return begin + engine::Normalized(end - begin) * way; }
  engine::Vector2 Nearest(engine::Vector2 place) const;
};

// Where two walls meet around a piece of floor.
struct WallCorner {
  engine::Vector2 place;
  engine::Vector2 a, b;  // into the room, along the walls
  float height = 0;
  bool isWide = false;  // two cells each way are floor: one passes even if something large stands there
};

std::vector<WallFace> FindWallFaces(const world::RoomGrid& grid);
std::vector<WallCorner> FindWallCorners(const world::RoomGrid& grid);

}  // namespace rooms
