#pragma once
#include "engine/core/Record.h"
#include "engine/core/Vector.h"

namespace engine {

// A wall of a room: one cell of the room's grid, or a short row of cells that stands alone.
struct RoomWall {
  static constexpr float cell = 3;  // the width of a cell, in metres

  Vector3 position;  // of its centre, in the room's space
  float reach = 0;   // from there to the centre of its last cell; 0 for a single cell
  float drop = 0;    // how far it can sink into the ground
  MEMBERS(position, reach, drop)
};

// The hero or their opponent. The player has to see them, so walls that hide them are in the way.
struct CameraSubject {
  Vector3 feet;           // in the room's space
  Vector3 towardsCamera;  // horizontal, of length 1
};

// Whether the wall hides the hero or the opponent from the camera. `wasInTheWay` is the result for the previous frame:
// a wall that was in the way remains so a little longer. Otherwise, it would change with every step in a fight.
bool IsInTheWay(const RoomWall& wall, const CameraSubject& hero, const CameraSubject& opponent, bool wasInTheWay);

}  // namespace engine
