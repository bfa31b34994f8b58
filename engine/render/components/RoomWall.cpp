#include "engine/render/components/RoomWall.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

// "Ahead" means towards the camera. Each of these functions checks one area where a wall is in the way. `margin` makes
// the area larger, in metres. For simplicity, a row of cells reaches equally far in all directions.

constexpr float minAhead = 0.5f;  // a wall is only in the way if its centre is at least this many metres ahead

Vector3 Sideways(const CameraSubject& subject) {
  return {subject.towardsCamera.z, 0, -subject.towardsCamera.x};
}

// Players want to see the ground around their hero. So all walls ahead are in the way, even those far to the side. Seen
// from above, with the camera at the top:
//
//   # # # # # # # #
//   # # # # # # # #
//         hero
bool IsAheadOfHero(const RoomWall& wall, const CameraSubject& hero, float margin) {
  const float ahead = Dot(wall.position - hero.feet, hero.towardsCamera) + wall.reach;
  return ahead > minAhead - margin;
}

// A wall beside the hero or the opponent isn't ahead. But if the camera looks diagonally across the grid, a corner of
// this wall may still cover them:
//
//            /\        It does if it contains one of six points between the subject and the camera: three side by side,
//           /  \       at two distances.
//   subject \  /
//            \/
bool CoversWithCorner(const RoomWall& wall, const CameraSubject& subject, float margin) {
  const float bodyRadius = 0.9f + margin;
  for (const float ahead : {0.5f, 1.4f}) {
    for (const float side : {-bodyRadius, 0.0f, bodyRadius}) {
      const Vector3 point = subject.feet + subject.towardsCamera * ahead + Sideways(subject) * side;
      const Vector3 fromCentre = point - wall.position;
      if (std::max(std::abs(fromCentre.x), std::abs(fromCentre.z)) < RoomWall::cell / 2) return true;
    }
  }
  return false;
}

// The opponent only has to be visible themselves. So only walls straight ahead are in the way:
//
//       # # #
//       # # #
//      opponent
bool HidesOpponent(const RoomWall& wall, const CameraSubject& opponent, float margin) {
  const Vector3 offset = wall.position - opponent.feet;
  const float ahead = Dot(offset, opponent.towardsCamera) + wall.reach;
  const float toSide = std::abs(Dot(offset, Sideways(opponent))) - wall.reach;
  return ahead > minAhead - margin && toSide < RoomWall::cell / 2 + margin;
}

}  // namespace

bool IsInTheWay(const RoomWall& wall, const CameraSubject& hero, const CameraSubject& opponent, bool wasInTheWay) {
  const float margin = wasInTheWay ? 0.8f : 0;
  return IsAheadOfHero(wall, hero, margin) || HidesOpponent(wall, opponent, margin) ||
         CoversWithCorner(wall, hero, margin) || CoversWithCorner(wall, opponent, margin);
}

}  // namespace engine
