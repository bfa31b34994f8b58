/*
 * Passes nearby walkers to Detour as moving circles and lets it sample velocities for the best
 * one. Steer empties the shared query first, so calls don't affect each other, but one object
 * can't serve two threads at once. The y of the ground plane is Detour's z, both on the way in and
 * back.
 */
#include "engine/navigation/Avoidance.h"

#include <DetourObstacleAvoidance.h>

#include <algorithm>
#include <new>

namespace engine {

namespace {

constexpr int maxObstacles = 12, maxWalls = 1;  // no walls are added

struct DetourVector {
  float values[3];
  explicit DetourVector(Vector2 v) : values{v.x, 0, v.y} {}
};

// Detour's defaults for crowds, except that it refines its choice fewer times.
dtObstacleAvoidanceParams Settings(float horizon) {
  dtObstacleAvoidanceParams settings{};
  settings.velBias = 0.4f;
  settings.weightDesVel = 2;
  settings.weightCurVel = 0.75f;
  settings.weightSide = 0.75f;
  settings.weightToi = 2.5f;
  settings.horizTime = horizon;
  settings.gridSize = 33;
  settings.adaptiveDivs = 7;
  settings.adaptiveRings = 2;
  settings.adaptiveDepth = 3;
  return settings;
}

}  // namespace

struct Avoidance::Parts {
  dtObstacleAvoidanceQuery query;
};

Avoidance::Avoidance() : parts(std::make_unique<Parts>()) {
  if (!parts->query.init(maxObstacles, maxWalls)) throw std::bad_alloc();
}

Avoidance::~Avoidance() = default;

Vector2 Avoidance::Steer(const Walker& walker, Vector2 desired, float topSpeed, float horizon,
                         std::span<const Walker> others) {
  dtObstacleAvoidanceQuery& query = parts->query;
  query.reset();
  // At 2 m/s, with a horizon of 3 s and a radius of 0.5 m, this is 6.5 m.
  const float range = topSpeed * horizon + walker.radius;
  for (const Walker& other : others) {
    const float gap = Distance(other.position, walker.position) - other.radius;
    // The walker itself must not be among the others, because its negative gap would make it an
    // obstacle.
    if (gap > range || query.getObstacleCircleCount() == maxObstacles) continue;
    const DetourVector velocity(other.velocity);
    query.addCircle(DetourVector(other.position).values, other.radius, velocity.values, velocity.values);
  }
  // With nobody in range, the desired velocity is returned as it is, even above the top speed.
  if (query.getObstacleCircleCount() == 0) return desired;

  // Detour divides by the horizon, so it must not be zero.
  const dtObstacleAvoidanceParams settings = Settings(std::max(horizon, 0.1f));
  float steered[3] = {};
  query.sampleVelocityAdaptive(DetourVector(walker.position).values, walker.radius, std::max(topSpeed, 0.01f),
                               DetourVector(walker.velocity).values, DetourVector(desired).values, steered, &settings);
  return {steered[0], steered[2]};
}

}  // namespace engine
