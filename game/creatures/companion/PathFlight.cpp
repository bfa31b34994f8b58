#include "game/creatures/companion/PathFlight.h"

#include <algorithm>
#include <tuple>

#include "engine/core/Time.h"
#include "game/foundation/Paths.h"

namespace creatures {

using engine::Vector2;

void PathFlight::TakeOff(Path newPath) {
  path = std::move(newPath);
  if (path.empty()) return;
  lure = path.front();
  waypoint = 0;
  agility = 0;
}

void PathFlight::Redirect(Path newPath, float lead) {
  path = std::move(newPath);
  if (path.empty()) return;
  constexpr size_t startOfPath = 0;
  std::tie(lure, waypoint) = foundation::GetPathOffsetPoint(path, path.front(), startOfPath, lead);
}

Vector2 PathFlight::Fly(Vector2 companion) {
  MoveLure();
  constexpr float highestAgility = 8, agilityGrowth = 3.6f;  // per second
  const float time = engine::Time::Delta();
  agility = std::min(agility + agilityGrowth * time, highestAgility);
  return engine::Lerp(companion, lure, time * agility);
}

void PathFlight::MoveLure() {
  const bool isLast = waypoint + 1 == path.size();
  Vector2 goal = path[waypoint];
  if (isLast) goal -= engine::Normalized(goal - lure) * keptDistance;
  lure = engine::MoveTowards(lure, goal, lureSpeed * engine::Time::Delta());
  constexpr float tolerance = 0.05f;
  if (!isLast && engine::Distance(lure, goal) < tolerance) ++waypoint;
}

}  // namespace creatures
