#include "game/combat/MovementHelper.h"

#include <algorithm>

#include "game/creatures/Targets.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/creatures/navigation/DynamicAgent.h"
#include "game/foundation/Numbers.h"
#include "game/foundation/geometry/Ground.h"
#include "game/world/rooms/Room.h"
#include "game/world/rooms/RoomObstacles.h"

namespace combat {

using creatures::BaseCreature;
using creatures::DynamicAgent;
using engine::Vector2;
using TargetingTypes = AttackPart::TargetingTypes;

namespace {

using Obstacles = std::vector<PlacedArea>;

// A leap or a dash. This file calls both a leap.
struct Leap {
  BaseCreature& creature;
  const DynamicAgent& agent;  // finds the creature's way
  float range;
  Vector2 from = creature.LocalPosition();
};

// Leaps along the creature's way

// Ahead, or 10 degrees to the left or right if that gets the creature farther.
Vector2 GetLeapForwardTarget(const Leap& leap) {
  constexpr float sideAngle = 10;  // degrees
  constexpr float shortOfEdge = 0.01f;
  const Vector2 ahead = leap.agent.Direction();
  Vector2 best = leap.from;
  float longest = 0;
  for (const Vector2 direction : {ahead, foundation::Rotate(ahead, sideAngle), foundation::Rotate(ahead, -sideAngle)}) {
    const Vector2 end = leap.agent.ClampPosition(leap.from + direction * leap.range);
    const float length = engine::Distance(leap.from, end);
    if (length <= longest) continue;
    longest = length;
    best = end - direction * shortOfEdge;
  }
  return best;
}

Vector2 GetLeapToWaypointTarget(const Leap& leap) {
  const Vector2 offset = foundation::To2(leap.agent.NextWaypoint()) - leap.from;
  return leap.agent.ClampPosition(leap.from + engine::Normalized(offset) * leap.range);
}

// Leaps to an enemy

std::vector<BaseCreature*> GetEnemies(const Leap& leap) {
  // The reach of most skills includes the leap. The reach of skills that hit along the way doesn't; for them, the range
  // of the leap counts.
  const float reach = std::max(leap.range, leap.creature.Attacker().CurrentSkill()->Reach());
  Area::Targets targets;
  leap.creature.GetPossibleTargets(targets, leap.creature.Position2D(), reach);
  std::vector<BaseCreature*> enemies;
  for (world::ITargetable* target : targets) {
    auto* enemy = dynamic_cast<BaseCreature*>(target);
    if (enemy && enemy->IsAvailable()) enemies.push_back(enemy);
  }
  return enemies;
}

// The distance between the centres of two creatures that touch.
float TouchDistance(const Leap& leap, const BaseCreature& enemy) {
  return enemy.Radius() + leap.creature.Radius();
}

bool IsTouchingEnemy(const Leap& leap) {
  return std::ranges::any_of(GetEnemies(leap), [&](const BaseCreature* enemy) {
    const float distance = engine::Distance(leap.creature.WorldToLocal(enemy->Position()), leap.from);
    return distance <= TouchDistance(leap, *enemy);
  });
}

// For each enemy, there are two positions where the creature would touch them: on the far side and on the near side.
// Returns those that are in range and free of obstacles.
std::vector<Vector2> GetLandings(const Leap& leap, const Obstacles& obstacles) {
  std::vector<Vector2> landings;
  for (const BaseCreature* enemy : GetEnemies(leap)) {
    const Vector2 toEnemy = leap.creature.WorldToLocal(enemy->Position()) - leap.from;
    const float distance = engine::Length(toEnemy);
    const float touchDistance = TouchDistance(leap, *enemy);
    const Vector2 gap = engine::Normalized(toEnemy) * touchDistance;

    const bool reachesFarSide = distance + touchDistance <= leap.range;
    if (reachesFarSide) landings.push_back(leap.from + toEnemy + gap);

    const bool isTouching = distance <= touchDistance;
    const bool reachesNearSide = distance <= touchDistance + leap.range;
    if (reachesNearSide && !isTouching) landings.push_back(leap.from + toEnemy - gap);
  }
  std::erase_if(landings, [&](Vector2 landing) {
    return std::ranges::any_of(obstacles, [&](const PlacedArea& obstacle) {
      return obstacle.IsCircleInside(landing, leap.creature.Radius());
    });
  });
  return landings;
}

Vector2 GetLeapToEnemyTarget(const Leap& leap, TargetingTypes targetType, const Obstacles& obstacles) {
  if (targetType == TargetingTypes::Closest && IsTouchingEnemy(leap)) return leap.from;  // already there
  const std::vector<Vector2> landings = GetLandings(leap, obstacles);
  if (landings.empty()) return GetLeapToWaypointTarget(leap);

  const auto length = [&](Vector2 landing) { return engine::Distance(leap.from, landing); };
  switch (targetType) {
    case TargetingTypes::Closest:
      return *std::ranges::min_element(landings, {}, length);
    case TargetingTypes::Random:
      return landings[static_cast<size_t>(leap.creature.Random().Next(static_cast<int>(landings.size())))];
    default:
      // Farthest or Self. Skills that hit everyone along the way have the type Self, because their payload stays with
      // the sender. For them, the longest leap is the best.
      return *std::ranges::max_element(landings, {}, length);
  }
}

// Leaps that avoid obstacles

// The first open direction that is met when turning counter-clockwise from the preferred one.
float GetOpenAngle(const foundation::ArcsUnion& open, float preferred) {
  if (open.IsAngleInside(preferred)) return preferred;
  const auto turn = [&](const foundation::Arc& arc) {
    return foundation::GetDistanceBetweenAngleAndAngleInDegrees(arc.OriginAngle(), preferred);
  };
  return std::ranges::min_element(open.GetList(), {}, turn)->OriginAngle();
}

// Leaps by the full range and never into an obstacle. Goes towards an enemy, preferably a boss, or in a random
// direction if there are no enemies.
Vector2 GetLeapDodgeTarget(const Leap& leap, const Obstacles& obstacles) {
  foundation::ArcsUnion blocked;  // directions in which the creature would land in an obstacle
  for (const PlacedArea& obstacle : obstacles)
    blocked.Add(obstacle.GetAffectedArcsOfCircle(leap.from, leap.range, leap.creature.Radius()));
  const foundation::ArcsUnion open = blocked.GetInverted();
  if (open.IsEmpty()) return leap.from;

  const std::vector<BaseCreature*> enemies = GetEnemies(leap);
  if (enemies.empty())
    return leap.from + foundation::AngleToDir(open.RandomAngleInArcs(leap.creature.Random())) * leap.range;

  const auto boss = std::ranges::find_if(enemies, [](BaseCreature* enemy) {
    const auto* monster = dynamic_cast<const creatures::BaseMonster*>(enemy);
    return monster && monster->IsBoss;
  });
  const BaseCreature& enemy = boss == enemies.end() ? *enemies.front() : **boss;
  const float enemyAngle = foundation::DirToAngle(leap.creature.WorldToLocal(enemy.Position()) - leap.from);
  return leap.from + foundation::AngleToDir(GetOpenAngle(open, enemyAngle)) * leap.range;
}

}  // namespace

Vector2 MovementHelper::GetMovementTarget(BaseCreature& creature, TargetingTypes targetType, float range,
                                          bool isJumping) {
  const DynamicAgent* agent = creature.Movement().AttachedAgent();
  if (!agent) return creature.LocalPosition();
  const Leap leap{.creature = creature, .agent = *agent, .range = range};

  // A creature that isn't chasing anyone leaps along its way. The type Closest is an exception: it always looks for an
  // enemy.
  const creatures::Agent* destination = agent->Target();
  const bool isChasing = destination && !destination->IsStatic();
  if (!isChasing && targetType != TargetingTypes::Closest)
    return destination ? GetLeapToWaypointTarget(leap) : GetLeapForwardTarget(leap);

  const Obstacles obstacles =
      creature.CurrentRoom()->Obstacles().GetObstacleAreasWithShadows(leap.from, range, creature.Radius(), isJumping);
  if (targetType == TargetingTypes::Evasion) return GetLeapDodgeTarget(leap, obstacles);
  return GetLeapToEnemyTarget(leap, targetType, obstacles);
}

}  // namespace combat
