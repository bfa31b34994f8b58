#include "engine/render/components/RoomModelView.h"

#include <algorithm>
#include <limits>

#include "engine/core/Time.h"
#include "engine/scene/Object.h"

namespace engine {

namespace {

// The hero or their opponent, in the room's space.
struct Character {
  Vector3 feet;
  Vector3 towardsCamera;  // horizontal, of length 1
};

// Where a point is from a character's point of view. "Ahead" always means towards the camera.
struct Offset {
  float ahead;   // negative if the point is behind the character
  float toSide;  // to the left or to the right

  Offset(const Character& character, Vector3 point) {
    const Vector3 offset = point - character.feet, forward = character.towardsCamera;
    ahead = offset.x * forward.x + offset.z * forward.z;
    toSide = std::abs(offset.x * forward.z - offset.z * forward.x);
  }
};

// Walls that are less than this far ahead can stay up.
constexpr float shortestAhead = 0.5f;

// Seen from above, with the camera at the top, these walls have to sink:
//
//   # # # # # # # #       All walls ahead of the hero, even those far to the side, because players want to see the
//   # # # # # # # #       ground around the hero. And those beside the hero that cover a part of their body.
//       # hero
//
// `margin` makes the area larger, in metres.
bool HidesHero(const Character& hero, const RoomModelView::Wall& wall, float margin) {
  const bool isAhead = Offset(hero, wall.position).ahead + wall.reach > shortestAhead - margin;
  if (isAhead) return true;

  // The body is covered by whatever is at one of these points.
  const float bodyRadius = 0.9f + margin;
  const Vector3 sideways{hero.towardsCamera.z, 0, -hero.towardsCamera.x};
  for (float ahead : {0.5f, 1.4f, 2.3f}) {
    for (float side : {-bodyRadius, 0.0f, bodyRadius}) {
      const Vector3 point = hero.feet + hero.towardsCamera * ahead + sideways * side;
      const float distanceX = std::abs(point.x - wall.position.x), distanceZ = std::abs(point.z - wall.position.z);
      const bool isInCell = std::max(distanceX, distanceZ) < RoomModelView::Cell / 2;
      if (isInCell) return true;
    }
  }
  return false;
}

//    \ # # # # /          The opponent only has to be visible themselves. So only walls in a wedge have to sink.
//     \ # # # /
//      \ # # /
//      opponent
bool HidesOpponent(const Character& opponent, const RoomModelView::Wall& wall, float margin) {
  constexpr float steepness = 0.7f;  // of the sides of the wedge
  const Offset centre(opponent, wall.position);
  const float ahead = centre.ahead + wall.reach;
  const float toSide = std::max(0.0f, centre.toSide - wall.reach);
  return ahead > shortestAhead - margin + toSide * steepness;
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
  // The first call in each frame moves all walls. It may come from an object on a wall that is drawn before the room.
  const double now = Time::Now();
  if (now != lastMoved) {
    FindWallsInTheWay(list);
    MoveWalls(now - lastMoved);
    lastMoved = now;
  }
  const float lowered = states[wall].lowered;
  return lowered * lowered * (3 - 2 * lowered);  // so that the wall starts and stops smoothly
}

void RoomModelView::FindWallsInTheWay(const DrawList& list) {
  const Matrix toRoom = Owner().ToWorld().Inverse();
  const auto characterAt = [&](Vector3 position) {
    const Vector3 toCamera = toRoom.TransformDirection(list.camera.position - position);
    return Character{.feet = toRoom.TransformPoint(position),
                     .towardsCamera = Normalized(Vector3{toCamera.x, 0, toCamera.z})};
  };
  const Character hero = characterAt(list.focus);
  const Character opponent = characterAt(list.focus + list.toSecondFocus);  // the hero again if there is no opponent

  for (size_t i = 0; i < walls.size(); ++i) {
    // A wall that has sunk stays down a little longer. Otherwise, walls would move with every step in a fight.
    const float margin = states[i].isInTheWay ? 0.8f : 0;
    states[i].isInTheWay = HidesHero(hero, walls[i], margin) || HidesOpponent(opponent, walls[i], margin);
  }
}

void RoomModelView::MoveWalls(double seconds) {
  constexpr double sinkTime = 0.35, riseTime = 0.7;  // seconds
  const auto sinkStep = static_cast<float>(std::min(1.0, seconds / sinkTime));
  const auto riseStep = static_cast<float>(std::min(1.0, seconds / riseTime));
  for (WallState& wall : states) {
    const float goal = Goal(wall);
    wall.lowered = MoveTowards(wall.lowered, goal, goal > wall.lowered ? sinkStep : riseStep);
  }
}

float RoomModelView::Goal(const WallState& wall) const {
  constexpr float up = 0, halfway = 0.5f, down = 1;
  if (wall.isInTheWay) return down;
  const auto isInTheWay = [this](size_t neighbour) { return states[neighbour].isInTheWay; };
  if (std::ranges::none_of(wall.neighbours, isInTheWay)) return up;
  if (std::ranges::all_of(wall.neighbours, isInTheWay)) return down;  // left standing alone, it would look like a tower
  return halfway;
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
