#include "engine/render/components/RoomModelView.h"

#include <algorithm>
#include <limits>

#include "engine/core/Time.h"
#include "engine/scene/Object.h"

namespace engine {

void RoomModelView::Show(const Model& roomModel, std::span<const RoomWall> roomWalls) {
  constexpr float neighbourDistance = RoomWall::cell * 1.1f;  // a little more than to the next cell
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
  MoveWalls(list);
  constexpr int y = 1, translation = 3;                      // row and column of a matrix
  partMatrices.assign(walls.size() + 1, Owner().ToWorld());  // the floor, then the walls
  for (size_t i = 0; i < walls.size(); ++i) partMatrices[i + 1](y, translation) -= walls[i].drop * SinkFraction(i);
  list.Add(*model, partMatrices);
}

void RoomModelView::MoveWalls(const DrawList& list) {
  const double now = Time::Now();
  if (now == lastMoved) return;
  const double seconds = now - lastMoved;
  lastMoved = now;

  // Find the walls that hide somebody.
  const Matrix toRoom = Owner().ToWorld().Inverse();
  const auto subjectAt = [&](Vector3 position) {
    const Vector3 toCamera = toRoom.TransformDirection(list.camera.position - position);
    return CameraSubject{.feet = toRoom.TransformPoint(position),
                         .towardsCamera = Normalized(Vector3{toCamera.x, 0, toCamera.z})};
  };
  const CameraSubject hero = subjectAt(list.focus);
  const CameraSubject opponent = subjectAt(list.focus + list.toSecondFocus);  // the hero again if there is no opponent
  for (size_t i = 0; i < walls.size(); ++i) {
    Obstacle& obstacle = states[i].obstacle;
    obstacle.Update(IsInTheWay(walls[i], hero, opponent, obstacle.IsInTheWay()), list);
  }

  // Move each wall a step towards its goal.
  for (WallState& wall : states) {
    constexpr double sinkTime = 0.35, riseTime = 0.7;  // seconds
    const float goal = Goal(wall);
    const double duration = goal > wall.lowered ? sinkTime : riseTime;
    wall.lowered = MoveTowards(wall.lowered, goal, static_cast<float>(seconds / duration));
  }
}

// Returns how far the wall should sink. Those next to a wall that is in the way sink halfway, like steps.
float RoomModelView::Goal(const WallState& wall) const {
  constexpr float up = 0, halfway = 0.5f, down = 1;
  if (wall.obstacle.IsInTheWay()) return down;
  const auto isInTheWay = [this](size_t neighbour) { return states[neighbour].obstacle.IsInTheWay(); };
  if (std::ranges::none_of(wall.neighbours, isInTheWay)) return up;
  if (std::ranges::all_of(wall.neighbours, isInTheWay)) return down;  // left standing alone, it would look like a tower
  return halfway;
}

float RoomModelView::SinkFraction(size_t wall) const {
  const float lowered = states[wall].lowered;
  return lowered * lowered * (3 - 2 * lowered);  // so that the wall starts and stops smoothly
}

std::vector<size_t> RoomModelView::WallsAt(Vector3 position) const {
  constexpr float tolerance = 0.3f;  // walls that are hardly further away than the nearest one are found, too
  const Vector3 local = Owner().ToWorld().Inverse().TransformPoint(position);
  const auto distance = [&](const RoomWall& wall) {
    return std::max(std::abs(wall.position.x - local.x), std::abs(wall.position.z - local.z)) - wall.reach;
  };
  float nearest = std::numeric_limits<float>::max();
  for (const RoomWall& wall : walls) nearest = std::min(nearest, distance(wall));
  std::vector<size_t> found;
  for (size_t i = 0; i < walls.size(); ++i) {
    if (distance(walls[i]) < nearest + tolerance) found.push_back(i);
  }
  return found;
}

}  // namespace engine
