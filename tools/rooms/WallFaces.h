#pragma once
#include <vector>

#include "game/world/rooms/RoomGrid.h"

namespace rooms {

// A straight piece of wall, as seen from the floor in front of it.
struct WallFace {
  engine::Vector2 begin, end;  // at its foot, in room space
  engine::Vector2 inwards;     // away from the wall
  float height = 0;            // of the floor in front of it
  bool isInDoor = false;
  bool isLow = false;  // too low for anything to hang or lean there

  float Length() const { return engine::Distance(begin, end); }
  engine::Vector2 At(float offset) const { return begin + engine::Normalized(end - begin) * offset; }
  engine::Vector2 Nearest(engine::Vector2 position) const;
};

// A corner of the floor where two walls meet.
struct WallCorner {
  engine::Vector2 position;
  engine::Vector2 a, b;  // along the walls, away from the corner
  float height = 0;
  bool isWide = false;  // 2 x 2 cells of floor: there is room to pass even next to something large
};

std::vector<WallFace> FindWallFaces(const world::RoomGrid& grid);
std::vector<WallCorner> FindWallCorners(const world::RoomGrid& grid);

}  // namespace rooms
