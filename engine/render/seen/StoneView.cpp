#include "engine/render/seen/StoneView.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "engine/scene/Object.h"

namespace engine {

namespace {

// Somebody whom no wall may hide, on the ground of the room.
struct Watched {
  Vector3 feet, towardsEye;
};

// Whether a wall stands nearer to the eye than he. `narrowing` leaves out what is aside of him, the more the nearer it
// is to him.
bool StandsBefore(const Watched& who, const StoneView::Wall& wall, float nearest, float narrowing) {
  const Vector3 way = wall.place - who.feet;
  const float before = way.x * who.towardsEye.x + way.z * who.towardsEye.z;
  const float aside = std::abs(way.x * who.towardsEye.z - way.z * who.towardsEye.x);
  return before + wall.reach > nearest + std::max(0.0f, aside - wall.reach) * narrowing;
}

}  // namespace

void StoneView::Show(const Model& stone, std::span<const Wall> itsWalls) {
  model = &stone;
  walls = itsWalls;
  sunk.assign(walls.size(), 0);
}

void StoneView::Draw(DrawList& list) {
  if (!model) return;
  placed.assign(walls.size() + 1, Owner().ToWorld());
  for (size_t i = 0; i < walls.size(); ++i) placed[i + 1](1, 3) -= walls[i].drop * SunkShare(i, list);
  list.Add(*model, placed);
}

size_t StoneView::NearestWall(Vector3 place) const {
  const Vector3 local = Owner().ToWorld().Inverse().Point(place);
  const auto distance = [&](const Wall& wall) { return std::hypot(wall.place.x - local.x, wall.place.z - local.z); };
  return static_cast<size_t>(std::ranges::min_element(walls, {}, distance) - walls.begin());
}

float StoneView::SunkShare(size_t wall, const DrawList& list) {
  SinkWalls(list);
  const float way = sunk[wall];
  return way * way * (3 - 2 * way);
}

void StoneView::SinkWalls(const DrawList& list) {
  constexpr double sinking = 0.35, rising = 0.7;  // seconds
  constexpr float nearest = 0.5f, narrowing = 0.7f;
  constexpr float patience = 0.8f;  // who fights steps to and fro: no wall may follow him
  const double now = Time::Now();
  if (now == seen) return;
  const double passed = now - std::exchange(seen, now);
  const auto down = static_cast<float>(std::min(1.0, passed / sinking));
  const auto up = static_cast<float>(std::min(1.0, passed / rising));

  const Matrix toRoom = Owner().ToWorld().Inverse();
  const auto watch = [&](Vector3 place) {
    const Vector3 way = toRoom.Direction(list.camera.position - place);
    return Watched{toRoom.Point(place), Normalized(Vector3{way.x, 0, way.z})};
  };
  const Watched hero = watch(list.focus), enemy = watch(list.focus + list.toSecondFocus);
  for (size_t i = 0; i < walls.size(); ++i) {
    const float from = sunk[i] > 0 ? nearest - patience : nearest;
    const bool hides = StandsBefore(hero, walls[i], from, 0) || StandsBefore(enemy, walls[i], from, narrowing);
    sunk[i] = Clamp01(sunk[i] + (hides ? down : -up));
  }
}

}  // namespace engine
