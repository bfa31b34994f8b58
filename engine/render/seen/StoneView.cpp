#include "engine/render/seen/StoneView.h"

#include <algorithm>
#include <limits>

#include "engine/core/Time.h"
#include "engine/scene/Object.h"

namespace engine {

namespace {

// A character that no wall may hide, in the room's space.
struct Watched {
  Vector3 feet, towardsEye;
};

// Whether a wall is between the character and the camera. Without `narrowing`, walls far off to the side count, too;
// with it, only those in a wedge that starts at the character and widens towards the camera.
bool StandsBefore(const Watched& who, const StoneView::Wall& wall, float nearest, float narrowing) {
  const Vector3 way = wall.place - who.feet;
  const float before = way.x * who.towardsEye.x + way.z * who.towardsEye.z;
  const float aside = std::abs(way.x * who.towardsEye.z - way.z * who.towardsEye.x);
  return before + wall.reach > nearest + std::max(0.0f, aside - wall.reach) * narrowing;
}

// Whether a wall beside the character reaches into the view of their body, which extends `body` units to each side.
bool Covers(const Watched& who, const StoneView::Wall& wall, float body) {
  const Vector3 aside = Vector3{who.towardsEye.z, 0, -who.towardsEye.x} * body;
  for (float away : {0.5f, 1.4f, 2.3f}) {
    for (float side : {-1.0f, 0.0f, 1.0f}) {
      const Vector3 way = who.feet + who.towardsEye * away + aside * side - wall.place;
      if (std::max(std::abs(way.x), std::abs(way.z)) < StoneView::Cell / 2) return true;
    }
  }
  return false;
}

}  // namespace

void StoneView::Show(const Model& stone, std::span<const Wall> itsWalls) {
  model = &stone;
  walls = itsWalls;
  sunk.assign(walls.size(), 0);
  hides.assign(walls.size(), false);
  neighbours.assign(walls.size(), {});
  for (size_t i = 0; i < walls.size(); ++i) {
    for (size_t k = 0; k < walls.size(); ++k) {
      if (i != k && Distance(walls[i].place, walls[k].place) < Cell * 1.1f) neighbours[i].push_back(k);
    }
  }
}

void StoneView::Draw(DrawList& list) {
  if (!model) return;
  placed.assign(walls.size() + 1, Owner().ToWorld());
  for (size_t i = 0; i < walls.size(); ++i) placed[i + 1](1, 3) -= walls[i].drop * SunkShare(i, list);
  list.Add(*model, placed);
}

std::vector<size_t> StoneView::WallsAt(Vector3 place) const {
  constexpr float between = 0.3f;
  const Vector3 local = Owner().ToWorld().Inverse().Point(place);
  const auto distance = [&](const Wall& wall) {
    return std::max(std::abs(wall.place.x - local.x), std::abs(wall.place.z - local.z)) - wall.reach;
  };
  float nearest = std::numeric_limits<float>::max();
  for (const Wall& wall : walls) nearest = std::min(nearest, distance(wall));
  std::vector<size_t> found;
  for (size_t i = 0; i < walls.size(); ++i) {
    if (distance(walls[i]) < nearest + between) found.push_back(i);
  }
  return found;
}

float StoneView::SunkShare(size_t wall, const DrawList& list) {
  SinkWalls(list);
  const float way = sunk[wall];
  return way * way * (3 - 2 * way);
}

void StoneView::SinkWalls(const DrawList& list) {
  constexpr double sinking = 0.35, rising = 0.7;  // seconds
  const double now = Time::Now();
  if (now == seen) return;
  const double passed = now - std::exchange(seen, now);
  const auto down = static_cast<float>(std::min(1.0, passed / sinking));
  const auto up = static_cast<float>(std::min(1.0, passed / rising));
  FindHiding(list);
  for (size_t i = 0; i < walls.size(); ++i) {
    const float goal = GoalOf(i);
    sunk[i] = MoveTowards(sunk[i], goal, goal > sunk[i] ? down : up);
  }
}

void StoneView::FindHiding(const DrawList& list) {
  constexpr float nearest = 0.5f, narrowing = 0.7f, body = 0.9f;
  constexpr float patience = 0.8f;  // hysteresis: walls must not move with every step to and fro in a fight
  const Matrix toRoom = Owner().ToWorld().Inverse();
  const auto watch = [&](Vector3 place) {
    const Vector3 way = toRoom.Direction(list.camera.position - place);
    return Watched{toRoom.Point(place), Normalized(Vector3{way.x, 0, way.z})};
  };
  const Watched hero = watch(list.focus), enemy = watch(list.focus + list.toSecondFocus);
  for (size_t i = 0; i < walls.size(); ++i) {
    const float more = hides[i] ? patience : 0;
    hides[i] = StandsBefore(hero, walls[i], nearest - more, 0) || Covers(hero, walls[i], body + more) ||
               StandsBefore(enemy, walls[i], nearest - more, narrowing);
  }
}

// A wall next to one that sinks is lowered by half, like a step. If all its neighbours sink, it does too: a single wall
// left standing would look like a tower.
float StoneView::GoalOf(size_t wall) const {
  const auto sinks = [this](size_t one) { return hides[one]; };
  if (hides[wall]) return 1;
  if (std::ranges::none_of(neighbours[wall], sinks)) return 0;
  return std::ranges::all_of(neighbours[wall], sinks) ? 1 : 0.5f;
}

}  // namespace engine
