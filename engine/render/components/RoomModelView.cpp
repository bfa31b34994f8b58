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

// Where a wall is, as seen by a character who looks at the camera.
struct Offset {
  float ahead;   // to the part of the wall that is nearest to the camera; negative if the whole wall is behind them
  float toSide;  // to the nearest part, left or right

  Offset(const Character& character, const RoomModelView::Wall& wall) {
    const Vector3 toWall = wall.position - character.feet, forward = character.towardsCamera;
    ahead = toWall.x * forward.x + toWall.z * forward.z + wall.reach;
    toSide = std::max(0.0f, std::abs(toWall.x * forward.z - toWall.z * forward.x) - wall.reach);
  }
};

// A wall this far ahead of a character may hide them.
constexpr float minDistance = 0.5f;

// Whether a wall beside the hero reaches into the view of their body. Checks the ground just ahead of the hero, over
// the width of their body: on the line to the camera, and to both sides of it.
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
bool HidesHero(const Character& hero, const RoomModelView::Wall& wall, float margin) {
  constexpr float bodyRadius = 0.9f;
  return Offset(hero, wall).ahead > minDistance - margin || CoversBody(hero, wall, bodyRadius + margin);
}

// The opponent only has to be visible themselves. So the walls in the way are those in a wedge that begins at the
// opponent and gets wider towards the camera.
bool HidesOpponent(const Character& opponent, const RoomModelView::Wall& wall, float margin) {
  constexpr float narrowness = 0.7f;  // how much further ahead a wall must be for each unit to the side
  const Offset offset(opponent, wall);
  return offset.ahead > minDistance - margin + offset.toSide * narrowness;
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
  return progress * progress * (3 - 2 * progress);  // starts and stops smoothly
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
    // A wall only rises when it is clearly out of the way. Otherwise, walls would move with every step in a fight.
    const float margin = states[i].isInTheWay ? 0.8f : 0;
    states[i].isInTheWay = HidesHero(hero, walls[i], margin) || HidesOpponent(opponent, walls[i], margin);
  }
}

float RoomModelView::ProgressToReach(const WallState& wall) const {
  if (wall.isInTheWay) return 1;
  const auto isInTheWay = [this](size_t neighbour) { return states[neighbour].isInTheWay; };
  if (std::ranges::none_of(wall.neighbours, isInTheWay)) return 0;
  // A single wall left standing would look like a tower.
  if (std::ranges::all_of(wall.neighbours, isInTheWay)) return 1;
  return 0.5f;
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
