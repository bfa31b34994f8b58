#include "game/creatures/companion/PathFlight.h"

#include <algorithm>
#include <tuple>

#include "engine/core/Time.h"
#include "game/foundation/Paths.h"

namespace creatures {

using engine::Vector2;

namespace {

constexpr float lureSpeed = 8;  // units per second

}  // namespace

void PathFlight::SetPath(Path newPath) {
  const bool isInFlight = HasPath();
  path = std::move(newPath);
  if (path.empty()) return;
  companion = path.front();
  if (!isInFlight) agility = 0;

  // In flight, the lure moves over to the new path. It is still as far ahead of the companion, and a little more.
  const float lead = isInFlight ? engine::Distance(lure, companion) + 0.1f : 0;
  constexpr size_t startOfPath = 0;
  std::tie(lure, waypoint) = foundation::GetPathOffsetPoint(path, companion, startOfPath, lead);
}

Vector2 PathFlight::Fly(Vector2 hero) {
  path.back() = hero;
  MoveLure();
  constexpr float highestAgility = 8, agilityGrowth = 3.6f;  // per second
  const float time = engine::Time::Delta();
  agility = std::min(agility + agilityGrowth * time, highestAgility);
  companion = engine::Lerp(companion, lure, time * agility);
  return companion;
}

void PathFlight::MoveLure() {
  const bool isLast = waypoint + 1 == path.size();
  Vector2 goal = path[waypoint];
  if (isLast) goal -= engine::Normalized(goal - lure) * keptDistance;
  lure = engine::MoveTowards(lure, goal, lureSpeed * engine::Time::Delta());
  constexpr float tolerance = 0.05f;
  if (!isLast && engine::Distance(lure, goal) < tolerance) ++waypoint;
}

float PathFlight::TimeTo(Vector2 point) const {
  return engine::Distance(point, lure) / lureSpeed;
}

}  // namespace creatures
