#include "engine/render/components/RoomModelView.h"

#include <algorithm>
#include <limits>

#include "engine/core/Time.h"
#include "engine/scene/Object.h"

namespace engine {

namespace {

// A character that no wall may hide, in the room's space.
struct Character {
  Vector3 feet;
  Vector3 towardsCamera;  // horizontal, of length 1
};

// A wall hides a character if it reaches further than `ahead` towards the camera, and the hero also if it reaches into
// the view of their body. For walls that have already sunk, this area is larger. Otherwise, walls would move with every
// step in a fight.
struct Limits {
  float ahead;
  float bodyRadius;
};
constexpr Limits forStanding{.ahead = 0.5f, .bodyRadius = 0.9f};
constexpr Limits forSunken{.ahead = -0.3f, .bodyRadius = 1.7f};

// Where a wall is, as seen by a character who looks at the camera. Seen from above:
//
//        camera          The wall counts as a circle around its centre. `ahead` is measured to the point of the circle
//          |             that is furthest in the direction of the camera, and `toSide` to the point that is nearest to
//          |   (wall)    the line of sight.
//          |
//      character
struct Offset {
  float ahead;   // negative if the whole wall is behind the character
  float toSide;  // left or right; 0 if the line of sight goes through the circle

  Offset(const Character& character, const RoomModelView::Wall& wall) {
    const Vector3 toCentre = wall.position - character.feet, forward = character.towardsCamera;
    const float centreAhead = toCentre.x * forward.x + toCentre.z * forward.z;
    const float centreToSide = std::abs(toCentre.x * forward.z - toCentre.z * forward.x);
    ahead = centreAhead + wall.reach;
    toSide = std::max(0.0f, centreToSide - wall.reach);
  }
};

// Whether a wall beside the hero reaches into the view of their body. Checks nine points on the ground ahead of the
// hero: three on the line to the camera, and three on each side of it.
bool CoversBody(const Character& hero, const RoomModelView::Wall& wall, float bodyRadius) {
  const Vector3 sideways = Vector3{hero.towardsCamera.z, 0, -hero.towardsCamera.x} * bodyRadius;
  for (float ahead : {0.5f, 1.4f, 2.3f}) {
    for (float side : {-1.0f, 0.0f, 1.0f}) {
      const Vector3 toPoint = hero.feet + hero.towardsCamera * ahead + sideways * side - wall.position;
      const bool isInWall = std::max(std::abs(toPoint.x), std::abs(toPoint.z)) < RoomModelView::Cell / 2;
      if (isInWall) return true;
    }
  }
  return false;
}

// All walls ahead of the hero are in the way, even those far to the side: players want to see the ground around the
// hero.
bool HidesHero(const Character& hero, const RoomModelView::Wall& wall, const Limits& limits) {
  return Offset(hero, wall).ahead > limits.ahead || CoversBody(hero, wall, limits.bodyRadius);
}

// The opponent only has to be visible themselves. So only walls in a wedge are in the way, which gets wider towards the
// camera:
//   \  hides  /
//    \       /
//     opponent
bool HidesOpponent(const Character& opponent, const RoomModelView::Wall& wall, const Limits& limits) {
  constexpr float steepness = 0.7f;  // of the sides of the wedge
  const Offset offset(opponent, wall);
  const float sideOfWedge = limits.ahead + offset.toSide * steepness;  // how far ahead it is there
  return offset.ahead > sideOfWedge;
}

}  // namespace

void RoomModelView::Show(const Model& roomModel, std::span<const Wall> roomWalls) {
  constexpr float neighbourDistance = Cell * 1.1f;
  model = &roomModel;
  walls = roomWalls;
  states.assign(walls.size(), {});
  for (size_t i = 0; i < walls.size(); ++i) {
    for (size_t k = 0; k < walls.size(); ++k) {
      const bool isNeighbour = i != k && Distance(walls[i].position, walls[k].position) < neighbourDistance;
      if (isNeighbour) states[i].neighbours.push_back(k);
    }
  }
}

void RoomModelView::Draw(DrawList& list) {
  if (!model) return;
  constexpr int y = 1, translation = 3;                      // row and column of a matrix
  partMatrices.assign(walls.size() + 1, Owner().ToWorld());  // the floor, then the walls
  for (size_t i = 0; i < walls.size(); ++i) {
    partMatrices[i + 1](y, translation) -= walls[i].drop * SinkFraction(i, list);
  }
  list.Add(*model, partMatrices);
}

float RoomModelView::SinkFraction(size_t wall, const DrawList& list) {
  MoveWalls(list);
  const float progress = states[wall].progress;
  return progress * progress * (3 - 2 * progress);  // so that the wall starts and stops smoothly
}

void RoomModelView::MoveWalls(const DrawList& list) {
  const double now = Time::Now();
  if (now == lastMoved) return;
  const double elapsed = now - lastMoved;
  lastMoved = now;

  constexpr double sinkTime = 0.35, riseTime = 0.7;  // seconds
  const auto sinkStep = static_cast<float>(std::min(1.0, elapsed / sinkTime));
  const auto riseStep = static_cast<float>(std::min(1.0, elapsed / riseTime));
  FindWallsInTheWay(list);
  for (WallState& wall : states) {
    const float goal = ProgressToReach(wall);
    wall.progress = MoveTowards(wall.progress, goal, goal > wall.progress ? sinkStep : riseStep);
  }
}

void RoomModelView::FindWallsInTheWay(const DrawList& list) {
  const Matrix toRoom = Owner().ToWorld().Inverse();
  const auto characterAt = [&](Vector3 position) {
    const Vector3 toCamera = toRoom.TransformDirection(list.camera.position - position);
    return Character{.feet = toRoom.TransformPoint(position),
                     .towardsCamera = Normalized(Vector3{toCamera.x, 0, toCamera.z})};
  };
  const Character hero = characterAt(list.focus);
  const Character opponent = characterAt(list.focus + list.toSecondFocus);

  for (size_t i = 0; i < walls.size(); ++i) {
    const Limits& limits = states[i].isInTheWay ? forSunken : forStanding;
    states[i].isInTheWay = HidesHero(hero, walls[i], limits) || HidesOpponent(opponent, walls[i], limits);
  }
}

float RoomModelView::ProgressToReach(const WallState& wall) const {
  constexpr float up = 0, halfway = 0.5f, down = 1;
  if (wall.isInTheWay) return down;
  size_t sinkingNeighbours = 0;
  for (size_t neighbour : wall.neighbours) {
    if (states[neighbour].isInTheWay) ++sinkingNeighbours;
  }
  if (sinkingNeighbours == 0) return up;
  const bool wouldStandAlone = sinkingNeighbours == wall.neighbours.size();  // and look like a tower
  return wouldStandAlone ? down : halfway;
}

std::vector<size_t> RoomModelView::WallsAt(Vector3 position) const {
  constexpr float tolerance = 0.3f;
  const Vector3 local = Owner().ToWorld().Inverse().TransformPoint(position);
  const auto distance = [&](const Wall& wall) {
    return std::max(std::abs(wall.position.x - local.x), std::abs(wall.position.z - local.z)) - wall.reach;
  };
  float nearest = std::numeric_limits<float>::max();
  for (const Wall& wall : walls) nearest = std::min(nearest, distance(wall));
  std::vector<size_t> found;
  for (size_t i = 0; i < walls.size(); ++i) {
    if (distance(walls[i]) < nearest + tolerance) found.push_back(i);
  }
  return found;
}

}  // namespace engine
