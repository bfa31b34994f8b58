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

// Without an enemy

// Tries three directions: ahead, and 10 degrees to the left and right. Takes the one that gets the creature farthest.
Vector2 LeapAhead(const Leap& leap) {
  constexpr float sideAngle = 10;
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

Vector2 LeapAlongPath(const Leap& leap) {
  const Vector2 toCorner = foundation::To2(leap.agent.NextWaypoint()) - leap.from;
  return leap.agent.ClampPosition(leap.from + engine::Normalized(toCorner) * leap.range);
}

// To an enemy

std::vector<BaseCreature*> FindEnemies(const Leap& leap) {
  // If a skill hits at the end of its leap, its reach includes the leap. Example: a leap of 5 and a blow of 2 make 7.
  // If a skill hits along the way, its reach is only that of the hits. Then the range of the leap counts.
  const float reach = std::max(leap.range, leap.creature.Attacker().CurrentAttack()->Reach());
  Area::Targets targets;
  leap.creature.AddTargetsNear(targets, leap.creature.Position2D(), reach);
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
  return std::ranges::any_of(FindEnemies(leap), [&](const BaseCreature* enemy) {
    const float distance = engine::Distance(leap.creature.WorldToLocal(enemy->Position()), leap.from);
    return distance <= TouchDistance(leap, *enemy);
  });
}

// The creature can land on either side of an enemy, where it touches them:
//
//   creature ------------> near side | enemy | far side
//
// Returns all such positions that are in range and free of obstacles.
std::vector<Vector2> FindLandings(const Leap& leap, const Obstacles& obstacles) {
  std::vector<Vector2> landings;
  for (const BaseCreature* enemy : FindEnemies(leap)) {
    const Vector2 toEnemy = leap.creature.WorldToLocal(enemy->Position()) - leap.from;
    const float distance = engine::Length(toEnemy);
    const float touchDistance = TouchDistance(leap, *enemy);
    const Vector2 enemyToFarSide = engine::Normalized(toEnemy) * touchDistance;

    const bool reachesFarSide = distance + touchDistance <= leap.range;
    if (reachesFarSide) landings.push_back(leap.from + toEnemy + enemyToFarSide);

    const bool isAtNearSide = distance <= touchDistance;  // already
    const bool reachesNearSide = distance <= touchDistance + leap.range;
    if (reachesNearSide && !isAtNearSide) landings.push_back(leap.from + toEnemy - enemyToFarSide);
  }
  std::erase_if(landings, [&](Vector2 landing) {
    return std::ranges::any_of(obstacles, [&](const PlacedArea& obstacle) {
      return obstacle.IsCircleInside(landing, leap.creature.Radius());
    });
  });
  return landings;
}

Vector2 LeapToEnemy(const Leap& leap, TargetingTypes targetType, const Obstacles& obstacles) {
  if (targetType == TargetingTypes::Closest && IsTouchingEnemy(leap)) return leap.from;  // already there
  const std::vector<Vector2> landings = FindLandings(leap, obstacles);
  if (landings.empty()) return LeapAlongPath(leap);

  const auto length = [&](Vector2 landing) { return engine::Distance(leap.from, landing); };
  switch (targetType) {
    case TargetingTypes::Closest:
      return *std::ranges::min_element(landings, {}, length);
    case TargetingTypes::Random:
      return landings[static_cast<size_t>(leap.creature.Random().Next(static_cast<int>(landings.size())))];
    default:
      // Farthest or Self. A skill has the type Self if it hits everyone along the way, so a long leap is best.
      return *std::ranges::max_element(landings, {}, length);
  }
}

// Evasion

// Returns the preferred angle if it is open. Otherwise, turns counter-clockwise until there is an open one. This is
// always where an open arc begins, because arcs run counter-clockwise as well.
float FindOpenAngle(const foundation::ArcsUnion& open, float preferred) {
  if (open.IsAngleInside(preferred)) return preferred;
  const auto turn = [&](const foundation::Arc& arc) {
    return foundation::GetDistanceBetweenAngleAndAngleInDegrees(arc.OriginAngle(), preferred);
  };
  return std::ranges::min_element(open.GetList(), {}, turn)->OriginAngle();
}

// Leaps towards an enemy, preferably a boss, or in a random direction if there are no enemies.
Vector2 LeapPastObstacles(const Leap& leap, const Obstacles& obstacles) {
  foundation::ArcsUnion blocked;  // directions in which the creature would land in an obstacle
  for (const PlacedArea& obstacle : obstacles)
    blocked.Add(obstacle.GetAffectedArcsOfCircle(leap.from, leap.range, leap.creature.Radius()));
  const foundation::ArcsUnion open = blocked.GetInverted();
  if (open.IsEmpty()) return leap.from;

  const std::vector<BaseCreature*> enemies = FindEnemies(leap);
  if (enemies.empty())
    return leap.from + foundation::AngleToDir(open.RandomAngleInArcs(leap.creature.Random())) * leap.range;

  const auto boss = std::ranges::find_if(enemies, [](BaseCreature* enemy) {
    const auto* monster = dynamic_cast<const creatures::BaseMonster*>(enemy);
    return monster && monster->IsBoss;
  });
  const BaseCreature& enemy = boss == enemies.end() ? *enemies.front() : **boss;
  const float enemyAngle = foundation::DirToAngle(leap.creature.WorldToLocal(enemy.Position()) - leap.from);
  return leap.from + foundation::AngleToDir(FindOpenAngle(open, enemyAngle)) * leap.range;
}

}  // namespace

Vector2 MovementHelper::GetMovementTarget(BaseCreature& creature, TargetingTypes targetType, float range,
                                          bool isJumping) {
  const DynamicAgent* agent = creature.Movement().AttachedAgent();
  if (!agent) return creature.LocalPosition();
  const Leap leap{.creature = creature, .agent = *agent, .range = range};

  const creatures::Agent* goal = agent->Target();  // where the creature is walking: an enemy, a point or null
  const bool isChasing = goal && !goal->IsStatic();
  const bool looksForEnemies = isChasing || targetType == TargetingTypes::Closest;
  if (!looksForEnemies) return goal ? LeapAlongPath(leap) : LeapAhead(leap);

  const Obstacles obstacles =
      creature.CurrentRoom()->Obstacles().GetObstacleAreasWithShadows(leap.from, range, creature.Radius(), isJumping);
  if (targetType == TargetingTypes::Evasion) return LeapPastObstacles(leap, obstacles);
  return LeapToEnemy(leap, targetType, obstacles);
}

}  // namespace combat
