#include "engine/render/components/RoomModelView.h"

#include <algorithm>
#include <limits>

#include "engine/core/Time.h"
#include "engine/scene/Object.h"

namespace engine {

namespace {

// A character that no wall may hide, in the room's space.
struct Character {
  Vector3 feet, towardsEye;
};

// Whether a wall is between the character and the camera. Without `narrowing`, walls far off to the side count, too;
// with it, only those in a wedge that starts at the character and widens towards the camera.
bool IsInFront(const Character& character, const RoomModelView::Wall& wall, float minDistance, float narrowing) {
  const Vector3 offset = wall.position - character.feet;
  const float towardsCamera = offset.x * character.towardsEye.x + offset.z * character.towardsEye.z;
  const float sideways = std::abs(offset.x * character.towardsEye.z - offset.z * character.towardsEye.x);
  return towardsCamera + wall.reach > minDistance + std::max(0.0f, sideways - wall.reach) * narrowing;
}

// Whether a wall beside the character reaches into the view of their body, which extends this far to each side.
bool Covers(const Character& character, const RoomModelView::Wall& wall, float bodyRadius) {
  const Vector3 sideways = Vector3{character.towardsEye.z, 0, -character.towardsEye.x} * bodyRadius;
  for (float away : {0.5f, 1.4f, 2.3f}) {  // IsInFront finds walls further away
    for (float side : {-1.0f, 0.0f, 1.0f}) {
      const Vector3 offset = character.feet + character.towardsEye * away + sideways * side - wall.position;
      if (std::max(std::abs(offset.x), std::abs(offset.z)) < RoomModelView::Cell / 2) return true;
    }
  }
  return false;
}

}  // namespace

void RoomModelView::Show(const Model& roomModel, std::span<const Wall> roomWalls) {
  model = &roomModel;
  walls = roomWalls;
  sinkProgress.assign(walls.size(), 0);
  hides.assign(walls.size(), false);
  neighbours.assign(walls.size(), {});
  for (size_t i = 0; i < walls.size(); ++i) {
    for (size_t k = 0; k < walls.size(); ++k) {
      if (i != k && Distance(walls[i].position, walls[k].position) < Cell * 1.1f) neighbours[i].push_back(k);
    }
  }
}

void RoomModelView::Draw(DrawList& list) {
  if (!model) return;
  partMatrices.assign(walls.size() + 1, Owner().ToWorld());
  for (size_t i = 0; i < walls.size(); ++i) partMatrices[i + 1](1, 3) -= walls[i].drop * SinkFraction(i, list);
  list.Add(*model, partMatrices);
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

float RoomModelView::SinkFraction(size_t wall, const DrawList& list) {
  SinkWalls(list);
  const float progress = sinkProgress[wall];
  return progress * progress * (3 - 2 * progress);
}

void RoomModelView::SinkWalls(const DrawList& list) {
  constexpr double sinkTime = 0.35, riseTime = 0.7;  // seconds
  const double now = Time::Now();
  if (now == lastDrawn) return;
  const double elapsed = now - std::exchange(lastDrawn, now);
  const auto sinkStep = static_cast<float>(std::min(1.0, elapsed / sinkTime));
  const auto riseStep = static_cast<float>(std::min(1.0, elapsed / riseTime));
  FindHidingWalls(list);
  for (size_t i = 0; i < walls.size(); ++i) {
    const float goal = TargetProgress(i);
    sinkProgress[i] = MoveTowards(sinkProgress[i], goal, goal > sinkProgress[i] ? sinkStep : riseStep);
  }
}

void RoomModelView::FindHidingWalls(const DrawList& list) {
  constexpr float minDistance = 0.5f, narrowing = 0.7f, bodyRadius = 0.9f;
  constexpr float hysteresis = 0.8f;  // walls must not move with every step to and fro in a fight
  const Matrix toRoom = Owner().ToWorld().Inverse();
  const auto inRoom = [&](Vector3 position) {
    const Vector3 offset = toRoom.TransformDirection(list.camera.position - position);
    return Character{toRoom.TransformPoint(position), Normalized(Vector3{offset.x, 0, offset.z})};
  };
  const Character hero = inRoom(list.focus), enemy = inRoom(list.focus + list.toSecondFocus);
  for (size_t i = 0; i < walls.size(); ++i) {
    const float margin = hides[i] ? hysteresis : 0;
    hides[i] = IsInFront(hero, walls[i], minDistance - margin, 0) || Covers(hero, walls[i], bodyRadius + margin) ||
               IsInFront(enemy, walls[i], minDistance - margin, narrowing);
  }
}

// A wall next to one that sinks is lowered by half, like a step. If all its neighbours sink, it does too: a single wall
// left standing would look like a tower.
float RoomModelView::TargetProgress(size_t wall) const {
  const auto sinks = [this](size_t neighbour) { return hides[neighbour]; };
  if (hides[wall]) return 1;
  if (std::ranges::none_of(neighbours[wall], sinks)) return 0;
  return std::ranges::all_of(neighbours[wall], sinks) ? 1 : 0.5f;
}

}  // namespace engine
