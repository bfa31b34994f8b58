#include "game/creatures/companion/PathFlight.h"

#include <algorithm>
#include <tuple>

#include "engine/core/Time.h"
#include "game/foundation/Paths.h"

namespace creatures {

using engine::Vector2;

namespace {

constexpr float lureSpeed = 10;  // units per second; almost twice as fast as a hero

}  // namespace

void PathFlight::SetPath(Path newPath) {
  const bool isInFlight = HasPath();
  path = std::move(newPath);
  if (path.empty()) return;
  companion = path.front();

  if (isInFlight) {
    // The lure moves over to the new path. It is as far ahead as before, so the companion keeps its speed. The extra
    // bit is for a companion that has just slowed down: it immediately has a direction to turn to.
    const float lead = engine::Distance(lure, companion) + 0.1f;
    constexpr size_t startOfPath = 0;
    std::tie(lure, waypoint) = foundation::GetPathOffsetPoint(path, companion, startOfPath, lead);
  } else {
    lure = companion;
    waypoint = 0;
    attraction = 0;
  }
}

Vector2 PathFlight::Fly(Vector2 hero) {
  path.back() = hero;
  MoveLure();
  constexpr float growth = 3.6f, strongest = 8;  // growth per second
  const float time = engine::Time::Delta();
  attraction = std::min(attraction + growth * time, strongest);
  companion = engine::Lerp(companion, lure, attraction * time);
  return companion;
}

void PathFlight::MoveLure() {
  const bool isHeadingForHero = waypoint + 1 == path.size();
  Vector2 goal = path[waypoint];
  if (isHeadingForHero) goal -= engine::Normalized(goal - lure) * keptDistance;
  lure = engine::MoveTowards(lure, goal, lureSpeed * engine::Time::Delta());
  constexpr float tolerance = 0.05f;
  if (!isHeadingForHero && engine::Distance(lure, goal) < tolerance) ++waypoint;
}

float PathFlight::LureTimeTo(Vector2 point) const {
  return engine::Distance(point, lure) / lureSpeed;
}

}  // namespace creatures
