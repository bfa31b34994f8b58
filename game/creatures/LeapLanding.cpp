#include "game/creatures/LeapLanding.h"

#include <algorithm>

#include "engine/scene/Object.h"
#include "game/combat/ICombatant.h"
#include "game/creatures/DangerMark.h"
#include "game/creatures/EvasiveLeap.h"
#include "game/creatures/navigation/DynamicAgent.h"
#include "game/foundation/geometry/Ground.h"
#include "game/foundation/geometry/Intersections.h"
#include "game/world/rooms/Room.h"
#include "game/world/rooms/RoomObstacles.h"

namespace creatures {

using engine::Vector2;
using TargetingTypes = combat::AttackPart::TargetingTypes;

namespace {

// Walls can stop a leap. So this tries three directions, ahead and 10 degrees to the left and right, and takes the one
// that gets the creature farthest.
Vector2 LeapAhead(const Leap& leap) {
  constexpr float sideAngle = 10;
  constexpr float shortOfEdge = 0.01f;
  const Vector2 ahead = leap.agent.Direction();
  Vector2 best = leap.creature.LocalPosition();
  float longest = 0;
  for (const Vector2 direction : {ahead, foundation::Rotate(ahead, sideAngle), foundation::Rotate(ahead, -sideAngle)}) {
    const Vector2 end = leap.agent.ClampPosition(leap.creature.LocalPosition() + direction * leap.range);
    const float length = engine::Distance(leap.creature.LocalPosition(), end);
    if (length <= longest) continue;
    longest = length;
    best = end - direction * shortOfEdge;
  }
  return best;
}

Vector2 LeapAlongPath(const Leap& leap) {
  const Vector2 toCorner = foundation::To2(leap.agent.NextWaypoint()) - leap.creature.LocalPosition();
  return leap.agent.ClampPosition(leap.creature.LocalPosition() + engine::Normalized(toCorner) * leap.range);
}

// An enemy, as seen from the creature that leaps.
struct Enemy {
  Vector2 offset;
  float distance;
  float touchDistance;  // at which the two creatures touch
  bool attractsLeaps;   // a boss
};

std::vector<Enemy> FindEnemies(const Leap& leap) {
  const float reach = std::max(leap.range, leap.attackReach);  // some attacks end with a blow, which reaches farther
  combat::Area::Targets targets;
  leap.creature.AddTargetsNear(targets, leap.creature.Position2D(), reach);
  std::vector<Enemy> enemies;
  for (combat::ITargetable* target : targets) {
    if (!target->IsCreature() || !target->IsAvailable()) continue;
    const Vector2 offset = leap.creature.WorldToLocal(target->Position()) - leap.creature.LocalPosition();
    enemies.push_back({.offset = offset,
                       .distance = engine::Length(offset),
                       .touchDistance = target->Radius() + leap.creature.Radius(),
                       .attractsLeaps = target->AttractsLeaps()});
  }
  return enemies;
}

std::vector<world::ObstacleArea> FindObstacles(const Leap& leap) {
  return world::RoomOf(leap.creature)
      ->Obstacles()
      .GetObstacleAreasWithShadows(leap.creature.LocalPosition(), leap.range, leap.creature.Radius(),
                                   leap.crossesLowObstacles);
}

// Returns all places in range where the creature would touch an enemy. There are two for each enemy:
//
//   creature ------------> near side | enemy | far side
std::vector<Vector2> FindLandings(const Leap& leap, const std::vector<Enemy>& enemies) {
  std::vector<Vector2> landings;
  for (const Enemy& enemy : enemies) {
    const Vector2 centre = leap.creature.LocalPosition() + enemy.offset;
    const Vector2 centreToFarSide = engine::Normalized(enemy.offset) * enemy.touchDistance;

    const float distanceToFarSide = enemy.distance + enemy.touchDistance;
    if (distanceToFarSide <= leap.range) landings.push_back(centre + centreToFarSide);

    const float distanceToNearSide = enemy.distance - enemy.touchDistance;
    const bool isAlreadyThere = distanceToNearSide <= 0;
    if (distanceToNearSide <= leap.range && !isAlreadyThere) landings.push_back(centre - centreToFarSide);
  }

  const std::vector<world::ObstacleArea> obstacles = FindObstacles(leap);
  std::erase_if(landings, [&](Vector2 landing) {
    return std::ranges::any_of(obstacles, [&](const world::ObstacleArea& obstacle) {
      return foundation::IsCircleInsidePolygon2D(obstacle, landing, leap.creature.Radius());
    });
  });
  return landings;
}

// Leaps towards a boss or, if there is none, towards the first enemy. Never lands in an obstacle.
Vector2 LeapEvasively(const Leap& leap, const std::vector<Enemy>& enemies) {
  std::optional<Vector2> goal;
  if (!enemies.empty()) {
    const auto boss = std::ranges::find_if(enemies, &Enemy::attractsLeaps);
    goal = leap.creature.LocalPosition() + (boss == enemies.end() ? enemies.front() : *boss).offset;
  }
  return FindEvasiveLanding(leap.creature.LocalPosition(), leap.range, FindObstacles(leap), goal, leap.random);
}

Vector2 LeapInFight(const Leap& leap, TargetingTypes type) {
  const std::vector<Enemy> enemies = FindEnemies(leap);
  if (type == TargetingTypes::Evasion) return LeapEvasively(leap, enemies);

  const bool isTouchingEnemy =
      std::ranges::any_of(enemies, [](const Enemy& enemy) { return enemy.distance <= enemy.touchDistance; });
  if (type == TargetingTypes::Closest && isTouchingEnemy) return leap.creature.LocalPosition();

  const std::vector<Vector2> landings = FindLandings(leap, enemies);
  if (landings.empty()) return LeapAlongPath(leap);
  const auto length = [&](Vector2 landing) { return engine::Distance(leap.creature.LocalPosition(), landing); };
  if (type == TargetingTypes::Closest) return *std::ranges::min_element(landings, {}, length);
  if (type == TargetingTypes::Random) {
    const int index = leap.random.Next(static_cast<int>(landings.size()));
    return landings[static_cast<size_t>(index)];
  }
  return *std::ranges::max_element(landings, {}, length);  // Farthest or Self
}

Vector2 FindUsualLanding(const Leap& leap, TargetingTypes type) {
  if (!leap.passesEnemies) return LeapInFight(leap, TargetingTypes::Closest);

  const Agent* goal = leap.agent.Target();
  if (!goal) return LeapAhead(leap);
  const bool isGoalEnemy = !goal->IsStatic();  // and not a point such as a door
  return isGoalEnemy ? LeapInFight(leap, type) : LeapAlongPath(leap);
}

bool IsSafe(const Leap& leap, Vector2 landing) {
  constexpr float margin = 0.3f;  // others may push the creature back a little
  return !leap.threat || !leap.threat->Covers(landing, leap.creature.Radius() + margin);
}

Vector2 LeapOffMark(const Leap& leap) {
  const Vector2 ahead = world::RoomOf(leap.creature)->DirWorldToLocal(leap.creature.Transform().Forward());
  const auto landingAt = [&](float side) {
    return leap.agent.ClampPosition(leap.creature.LocalPosition() + foundation::Rotate(ahead, side) * leap.range);
  };
  for (const float side : {0, 30, -30, 60, -60, 90, -90, 120, -120, 150, -150, 180}) {
    const Vector2 landing = landingAt(side);
    if (IsSafe(leap, landing)) return landing;
  }
  return landingAt(0);
}

}  // namespace

Vector2 FindLanding(const Leap& leap, TargetingTypes type) {
  const Vector2 landing = FindUsualLanding(leap, type);
  return IsSafe(leap, landing) ? landing : LeapOffMark(leap);
}

}  // namespace creatures
