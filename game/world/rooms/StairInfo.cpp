#include "game/world/rooms/StairInfo.h"

#include <algorithm>

#include "engine/core/Maths.h"
#include "game/world/rooms/RoomGrid.h"

namespace world {

namespace {

// How far up a stair a point is: 0 at the lower end, 1 at the upper end.
float ShareUphill(const StairInfo& stair, engine::Vector2 point) {
  const float alongX = stair.direction.x > 0 ? point.x : 1 - point.x;
  const float alongY = stair.direction.y > 0 ? point.y : 1 - point.y;
  switch (stair.type) {
    case BarrierType::Straight:
      return stair.direction.x != 0 ? alongX : alongY;
    case BarrierType::Concave:  // The upper floor is on two sides, and both lead up to it.
      return std::max(alongX, alongY);
    case BarrierType::Convex:  // The lower floor is on two sides, and both lead down to it.
      return std::min(alongX, alongY);
  }
  return 0;
}

// Creatures don't climb single steps. They walk up a ramp, raised a little so that no feet sink into the steps:
//
//   share of the way      0   0.1    0.5   0.75   0.9   1
//   ramp, in levels       0   0.14   0.7   1      1     1
//   raised by             0   0.1    0.1   0.1    0.1   0
//   height of the feet    0   0.24   0.8   1.1    1.1   1
float RiseOfStair(float share) {
  // The last step is broad. So the ramp has already reached the upper floor where this step begins.
  constexpr float steepness = 1.4f;
  const float ramp = engine::Clamp01(steepness * share);

  // Close to both ends, the ramp is raised less, because it has to meet the floors there.
  constexpr float maxRaise = 0.1f;
  const float fromNearerEnd = std::min(share, 1 - share);
  const float raise = std::min(fromNearerEnd, maxRaise);
  return RoomGrid::floorStep * (ramp + raise);
}

}  // namespace

float StairInfo::RiseAt(engine::Vector2 point) const {
  if (IsStair()) return RiseOfStair(ShareUphill(*this, point));
  if (state == State::Bridge) {
    constexpr engine::Vector2 centre{0.5f, 0.5f};
    return RiseOfBridge(0.5f + Dot(point - centre, direction));
  }
  return 0;
}

// Half an arch: steep at the bank, and level at the edge of the room, where the other half begins.
float StairInfo::RiseOfBridge(float share) {
  constexpr float top = 0.45f;
  return top * share * (2 - share);
}

bool StairInfo::IsClosedTowards(Direction side) const {
  if (!IsStair()) return false;
  // The left and right of a stair are at a right angle to its direction. For a corner, no side is: its direction is
  // diagonal.
  return Dot(direction, ToVector(side)) == 0;
}

}  // namespace world
