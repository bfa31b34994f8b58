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

// In a direction

// Returns where the creature gets if it leaps its full range, or where a wall stops it.
Vector2 LandingInDirection(const Leap& leap, Vector2 direction) {
  return leap.agent.ClampPosition(leap.creature.LocalPosition() + direction * leap.range);
}

// Towards the next corner of the path.
Vector2 LandingOnPath(const Leap& leap) {
  const Vector2 toCorner = foundation::To2(leap.agent.NextWaypoint()) - leap.creature.LocalPosition();
  return LandingInDirection(leap, engine::Normalized(toCorner));
}

// A wall may be in the way. So this tries three directions, ahead and 10 degrees to the left and right, and takes the
// one that gets the creature farthest.
Vector2 LandingAhead(const Leap& leap) {
  constexpr float sideAngle = 10;
  constexpr float shortOfEdge = 0.01f;
  const Vector2 ahead = leap.agent.Direction();
  Vector2 best = leap.creature.LocalPosition();
  float longest = 0;
  for (const Vector2 direction : {ahead, foundation::Rotate(ahead, sideAngle), foundation::Rotate(ahead, -sideAngle)}) {
    const Vector2 landing = LandingInDirection(leap, direction);
    const float length = engine::Distance(leap.creature.LocalPosition(), landing);
    if (length <= longest) continue;
    longest = length;
    best = landing - direction * shortOfEdge;
  }
  return best;
}

// In a fight

struct Enemy {
  Vector2 offset;       // from the creature that leaps
  float distance;       // between their centres
  float touchDistance;  // at which their bodies touch
  bool attractsLeaps;   // bosses do

  bool IsTouching() const { return distance <= touchDistance; }
};

std::vector<Enemy> FindEnemies(const Leap& leap) {
  // If the attack ends with a blow, it can also hit enemies beyond the range of the leap.
  const float reach = std::max(leap.range, leap.attackReach);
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

// Returns all places in range where the creature would touch an enemy, except for where it already is. There can be two
// for each enemy:
//
//   creature ------------> in front | enemy | behind
std::vector<Vector2> FindLandingsAtEnemies(const Leap& leap, const std::vector<Enemy>& enemies) {
  std::vector<Vector2> landings;
  for (const Enemy& enemy : enemies) {
    const Vector2 centre = leap.creature.LocalPosition() + enemy.offset;
    const Vector2 centreToBehind = engine::Normalized(enemy.offset) * enemy.touchDistance;
    const bool canGetBehind = enemy.distance + enemy.touchDistance <= leap.range;
    const bool canGetInFront = enemy.distance - enemy.touchDistance <= leap.range && !enemy.IsTouching();
    if (canGetBehind) landings.push_back(centre + centreToBehind);
    if (canGetInFront) landings.push_back(centre - centreToBehind);
  }

  const std::vector<world::ObstacleArea> obstacles = FindObstacles(leap);
  std::erase_if(landings, [&](Vector2 landing) {
    return std::ranges::any_of(obstacles, [&](const world::ObstacleArea& obstacle) {
      return foundation::IsCircleInsidePolygon2D(obstacle, landing, leap.creature.Radius());
    });
  });
  return landings;
}

Vector2 LandingAtEnemy(const Leap& leap, TargetingTypes type) {
  const std::vector<Enemy> enemies = FindEnemies(leap);
  const bool isTouchingEnemy = std::ranges::any_of(enemies, &Enemy::IsTouching);
  if (type == TargetingTypes::Closest && isTouchingEnemy) return leap.creature.LocalPosition();

  const std::vector<Vector2> landings = FindLandingsAtEnemies(leap, enemies);
  if (landings.empty()) return LandingOnPath(leap);
  const auto length = [&](Vector2 landing) { return engine::Distance(leap.creature.LocalPosition(), landing); };
  if (type == TargetingTypes::Closest) return *std::ranges::min_element(landings, {}, length);
  if (type == TargetingTypes::Random) {
    const int index = leap.random.Next(static_cast<int>(landings.size()));
    return landings[static_cast<size_t>(index)];
  }
  // The type is Farthest or Self. Skills with the type Self hit everyone on the way.
  return *std::ranges::max_element(landings, {}, length);
}

// Towards a boss or, if there is none, towards the first enemy.
Vector2 EvasiveLanding(const Leap& leap) {
  const std::vector<Enemy> enemies = FindEnemies(leap);
  std::optional<Vector2> goal;
  if (!enemies.empty()) {
    const auto boss = std::ranges::find_if(enemies, &Enemy::attractsLeaps);
    const Enemy& enemy = boss == enemies.end() ? enemies.front() : *boss;
    goal = leap.creature.LocalPosition() + enemy.offset;
  }
  return FindEvasiveLanding(leap.creature.LocalPosition(), leap.range, FindObstacles(leap), goal, leap.random);
}

// Without regard to heavy blows

Vector2 UsualLanding(const Leap& leap) {
  const bool isHero = leap.agent.type == CreatureAgentType::Hero;
  if (!isHero) return LandingAtEnemy(leap, TargetingTypes::Closest);

  const Agent* goal = leap.agent.Target();  // null if the hero was standing still
  if (!goal) return LandingAhead(leap);
  const bool isDoor = goal->IsStatic();  // and not an enemy
  if (isDoor) return LandingOnPath(leap);
  if (leap.targetingType == TargetingTypes::Evasion) return EvasiveLanding(leap);
  return LandingAtEnemy(leap, leap.targetingType);
}

// Away from a heavy blow

bool IsSafe(const Leap& leap, Vector2 landing) {
  constexpr float margin = 0.3f;  // others may push the hero back a little
  return !leap.threat || !leap.threat->Covers(landing, leap.creature.Radius() + margin);
}

// As straight ahead as possible. If all directions end on the mark, this is straight ahead.
Vector2 LandingOffMark(const Leap& leap) {
  const Vector2 ahead = world::RoomOf(leap.creature)->DirWorldToLocal(leap.creature.Transform().Forward());
  for (const float degrees : {0, 30, -30, 60, -60, 90, -90, 120, -120, 150, -150, 180}) {
    const Vector2 landing = LandingInDirection(leap, foundation::Rotate(ahead, degrees));
    if (IsSafe(leap, landing)) return landing;
  }
  return LandingInDirection(leap, ahead);
}

}  // namespace

Vector2 ChooseLanding(const Leap& leap) {
  const Vector2 landing = UsualLanding(leap);
  return IsSafe(leap, landing) ? landing : LandingOffMark(leap);
}

}  // namespace creatures
