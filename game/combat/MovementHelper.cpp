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

// The leap or dash whose end position is calculated.
struct Leap {
  BaseCreature& creature;
  const DynamicAgent& agent;
  float range;
  std::vector<PlacedArea> obstacles;
  Vector2 from = creature.LocalPosition();

  bool IsFree(Vector2 position) const {
    return std::ranges::none_of(
        obstacles, [&](const PlacedArea& area) { return area.IsCircleInside(position, creature.Radius()); });
  }
};

// A skill that hits along the way has a shorter reach than its leap.
std::vector<BaseCreature*> GetEnemies(const Leap& leap) {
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

// The farthest of three positions: straight ahead, or slightly to the left or right.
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

// Positions where the creature would touch an enemy, in front of or just behind them.
std::vector<Vector2> GetLandings(const Leap& leap) {
  std::vector<Vector2> landings;
  for (const BaseCreature* enemy : GetEnemies(leap)) {
    const Vector2 offset = leap.creature.WorldToLocal(enemy->Position()) - leap.from;
    const float distance = engine::Length(offset), touchDistance = enemy->Radius() + leap.creature.Radius();
    const Vector2 gap = engine::Normalized(offset) * touchDistance;
    if (leap.range >= distance + touchDistance) landings.push_back(leap.from + offset + gap);
    if (distance > touchDistance && distance <= touchDistance + leap.range)
      landings.push_back(leap.from + offset - gap);
  }
  std::erase_if(landings, [&](Vector2 position) { return !leap.IsFree(position); });
  return landings;
}

bool IsTouchingEnemy(const Leap& leap) {
  return std::ranges::any_of(GetEnemies(leap), [&](const BaseCreature* enemy) {
    const float distance = engine::Distance(leap.creature.WorldToLocal(enemy->Position()), leap.from);
    return distance <= enemy->Radius() + leap.creature.Radius();
  });
}

// Skills that hit along the way have the targeting type Self, because their payload sticks to the sender. They leap as
// far as possible, through all enemies on the way.
Vector2 GetLeapToEnemyTarget(const Leap& leap, TargetingTypes targetType) {
  if (targetType == TargetingTypes::Closest && IsTouchingEnemy(leap)) return leap.from;  // already there
  const std::vector<Vector2> landings = GetLandings(leap);
  if (landings.empty()) return GetLeapToWaypointTarget(leap);
  if (targetType == TargetingTypes::Random)
    return landings[static_cast<size_t>(leap.creature.Random().Next(static_cast<int>(landings.size())))];
  const auto distance = [&](Vector2 position) { return engine::Distance(leap.from, position); };
  return targetType == TargetingTypes::Closest ? *std::ranges::min_element(landings, {}, distance)
                                               : *std::ranges::max_element(landings, {}, distance);
}

// Returns the preferred direction if it is open, otherwise the open one with the smallest counter-clockwise turn from
// it. Turns by more than 180 degrees only if the opposite direction is blocked too.
float GetOpenAngle(const foundation::ArcsUnion& open, float preferred) {
  if (open.IsAngleInside(preferred)) return preferred;
  const float opposite = foundation::NormalizeAngle360(preferred + 180);
  float best = open.IsAngleInside(opposite) ? opposite : open.GetList().front().OriginAngle();
  const auto turn = [&](float angle) { return foundation::GetDistanceBetweenAngleAndAngleInDegrees(angle, preferred); };
  for (const foundation::Arc& arc : open.GetList()) {
    for (const float edge : {arc.OriginAngle(), arc.EndAngle()}) {
      if (turn(edge) < turn(best)) best = edge;
    }
  }
  return best;
}

// Dodges obstacles, not enemies: leaps towards an enemy, preferably a boss, or in the next direction that is free.
// Without enemies, the direction is random.
Vector2 GetLeapDodgeTarget(const Leap& leap) {
  foundation::ArcsUnion blocked;
  for (const PlacedArea& area : leap.obstacles)
    blocked.Add(area.GetAffectedArcsOfCircle(leap.from, leap.range, leap.creature.Radius()));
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
  Leap leap{.creature = creature, .agent = *agent, .range = range, .obstacles = {}};
  if (targetType != TargetingTypes::Closest) {  // Closest always looks for an enemy, wherever the agent is going
    if (!agent->Target()) return GetLeapForwardTarget(leap);
    if (agent->Target()->IsStatic()) return GetLeapToWaypointTarget(leap);
  }

  leap.obstacles =
      creature.CurrentRoom()->Obstacles().GetObstacleAreasWithShadows(leap.from, range, creature.Radius(), isJumping);
  return targetType == TargetingTypes::Evasion ? GetLeapDodgeTarget(leap) : GetLeapToEnemyTarget(leap, targetType);
}

}  // namespace combat
