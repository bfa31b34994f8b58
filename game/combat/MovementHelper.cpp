#include "game/combat/MovementHelper.h"

#include <algorithm>

#include "game/app/Game.h"
#include "game/combat/EvasiveLeap.h"
#include "game/creatures/hero/Player.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/creatures/navigation/DynamicAgent.h"
#include "game/foundation/geometry/Ground.h"
#include "game/foundation/geometry/Intersections.h"
#include "game/world/rooms/Room.h"
#include "game/world/rooms/RoomObstacles.h"

namespace combat {

using creatures::BaseCreature;
using creatures::DynamicAgent;
using engine::Vector2;
using TargetingTypes = AttackPart::TargetingTypes;

namespace {

// A leap or a dash. This file calls both a leap.
struct Leap {
  BaseCreature& creature;
  const DynamicAgent& agent;  // finds the creature's way
  float range;
  bool isJumping;
  Vector2 from = creature.LocalPosition();
};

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

// An enemy, as seen from the creature that leaps.
struct Enemy {
  Vector2 offset;
  float distance;
  float touchDistance;  // at which the two creatures touch
  bool isBoss;
};

std::vector<Enemy> FindEnemies(const Leap& leap) {
  // If a skill hits at the end of its leap, its reach includes the leap. Example: a leap of 5 and a blow of 2 make 7.
  // If a skill hits along the way, its reach is only that of the hits. Then the range of the leap counts.
  const float reach = std::max(leap.range, leap.creature.Attacker().CurrentAttack()->Reach());
  Area::Targets targets;
  leap.creature.AddTargetsNear(targets, leap.creature.Position2D(), reach);
  std::vector<Enemy> enemies;
  for (world::ITargetable* target : targets) {
    if (!target->IsCreature() || !target->IsAvailable()) continue;
    const Vector2 offset = leap.creature.WorldToLocal(target->Position()) - leap.from;
    const auto* monster = dynamic_cast<const creatures::BaseMonster*>(target);
    enemies.push_back({.offset = offset,
                       .distance = engine::Length(offset),
                       .touchDistance = target->Radius() + leap.creature.Radius(),
                       .isBoss = monster && monster->IsBoss});
  }
  return enemies;
}

std::vector<world::ObstacleArea> FindObstacles(const Leap& leap) {
  return leap.creature.CurrentRoom()->Obstacles().GetObstacleAreasWithShadows(leap.from, leap.range,
                                                                              leap.creature.Radius(), leap.isJumping);
}

// Returns all places in range where the creature would touch an enemy. There can be two for each enemy:
//
//   creature ------------> near side | enemy | far side
std::vector<Vector2> FindLandings(const Leap& leap, const std::vector<Enemy>& enemies) {
  std::vector<Vector2> landings;
  for (const Enemy& enemy : enemies) {
    const Vector2 toFarSide = engine::Normalized(enemy.offset) * enemy.touchDistance;  // from the enemy's centre
    const bool reachesFarSide = enemy.distance + enemy.touchDistance <= leap.range;
    if (reachesFarSide) landings.push_back(leap.from + enemy.offset + toFarSide);

    const bool isAtNearSide = enemy.distance <= enemy.touchDistance;  // already
    const bool reachesNearSide = enemy.distance <= enemy.touchDistance + leap.range;
    if (reachesNearSide && !isAtNearSide) landings.push_back(leap.from + enemy.offset - toFarSide);
  }

  const std::vector<world::ObstacleArea> obstacles = FindObstacles(leap);
  std::erase_if(landings, [&](Vector2 landing) {
    return std::ranges::any_of(obstacles, [&](const world::ObstacleArea& obstacle) {
      return foundation::IsCircleInsidePolygon2D(obstacle, landing, leap.creature.Radius());
    });
  });
  return landings;
}

Vector2 LeapToEnemy(const Leap& leap, TargetingTypes targetType) {
  const std::vector<Enemy> enemies = FindEnemies(leap);
  const bool isTouchingEnemy =
      std::ranges::any_of(enemies, [](const Enemy& enemy) { return enemy.distance <= enemy.touchDistance; });
  if (isTouchingEnemy && targetType == TargetingTypes::Closest) return leap.from;  // already there

  const std::vector<Vector2> landings = FindLandings(leap, enemies);
  if (landings.empty()) return LeapAlongPath(leap);
  const auto length = [&](Vector2 landing) { return engine::Distance(leap.from, landing); };
  switch (targetType) {
    case TargetingTypes::Closest:
      return *std::ranges::min_element(landings, {}, length);
    case TargetingTypes::Random:
      return landings[static_cast<size_t>(leap.creature.Random().Next(static_cast<int>(landings.size())))];
    default:  // Self or Farthest
      return *std::ranges::max_element(landings, {}, length);
  }
}

// Leaps towards a boss or, if there is none, towards the first enemy.
Vector2 LeapPastObstacles(const Leap& leap) {
  const std::vector<Enemy> enemies = FindEnemies(leap);
  std::optional<Vector2> goal;
  if (!enemies.empty()) {
    const auto boss = std::ranges::find_if(enemies, &Enemy::isBoss);
    goal = leap.from + (boss == enemies.end() ? enemies.front() : *boss).offset;
  }
  const std::vector<world::ObstacleArea> obstacles = FindObstacles(leap);
  const EvasiveLeap evasion{
      .from = leap.from, .range = leap.range, .bodyRadius = leap.creature.Radius(), .obstacles = obstacles};
  return evasion.FindLanding(goal, leap.creature.Random());
}

}  // namespace

Vector2 MovementHelper::GetMovementTarget(BaseCreature& creature, TargetingTypes targetType, float range,
                                          bool isJumping) {
  const DynamicAgent* agent = creature.Movement().AttachedAgent();
  if (!agent) return creature.LocalPosition();
  const Leap leap{.creature = creature, .agent = *agent, .range = range, .isJumping = isJumping};

  const bool isHero = &creature == creature.Game().Player();
  // Heroes may pass through monsters, but monsters shouldn't pass through the hero.
  if (!isHero) return LeapToEnemy(leap, TargetingTypes::Closest);

  const creatures::Agent* goal = agent->Target();  // an enemy, a point such as a door, or null
  if (!goal) return LeapAhead(leap);
  if (goal->IsStatic()) return LeapAlongPath(leap);
  return targetType == TargetingTypes::Evasion ? LeapPastObstacles(leap) : LeapToEnemy(leap, targetType);
}

}  // namespace combat
