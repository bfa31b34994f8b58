#include "game/creatures/monsters/Encirclement.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "game/creatures/hero/Player.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/foundation/geometry/Ground.h"

namespace creatures {

using engine::Vector2;

namespace {

constexpr float detourRange = 2.5f;                // beyond its reach; from farther away it walks straight to the hero
constexpr float detourStep = 35, searchStep = 10;  // degrees around the hero
constexpr float minDetour = 0.5f;                  // metres; if a wall stops a step earlier, it isn't worth taking
constexpr float preferredSpacing = 55;             // degrees between monsters, as long as there is room

// A monster is stuck if it gets ahead by less than `minProgress` metres in `patience` seconds.
constexpr float minProgress = 0.3f;
constexpr double patience = 1, sidestepLength = 0.7;

// Call in every frame while the monster is on its way.
void StartSidestepIfStuck(Encirclement::Detour& detour, Vector2 position) {
  const double now = engine::Time::Now();
  const bool gotAhead = !detour.lastProgressTime || engine::Distance(position, detour.lastProgress) > minProgress;
  if (gotAhead) {
    detour.lastProgress = position;
    detour.lastProgressTime = now;
  } else if (now - *detour.lastProgressTime > patience) {
    detour.side = detour.side > 0 ? -1.0f : 1.0f;  // the other one
    detour.sidestepEnd = now + sidestepLength;
    detour.lastProgressTime.reset();
  }
}

}  // namespace

// The circle around the hero, as one monster finds it. Directions are in degrees, as seen from the hero.
struct Encirclement::Circle {
  struct Occupied {
    float direction;      // where another monster stands
    float touchingAngle;  // if the next monster stood at a smaller angle from there, they would overlap
  };
  std::vector<Occupied> occupied;
  float spacing = preferredSpacing;  // all monsters keep at least this angle from each other

  bool IsFree(float direction) const {
    return std::ranges::none_of(occupied, [&](const Occupied& other) {
      const float angle = std::abs(std::remainder(direction - other.direction, 360.0f));
      return angle < spacing || angle < other.touchingAngle;
    });
  }
  bool HasGap() const {
    for (float direction = 0; direction < 360; direction += searchStep) {
      if (IsFree(direction)) return true;
    }
    return false;
  }
};

std::optional<Vector2> Encirclement::FindDetour(BaseMonster& monster, float reach) {
  if (!monster.Movement().AttachedAgent()) return std::nullopt;
  const std::optional<Step> step = FindStep(monster, reach);
  if (!step) return std::nullopt;
  monster.Detour.side = step->side;
  return step->end;
}

std::optional<Encirclement::Step> Encirclement::FindStep(BaseMonster& monster, float reach) {
  // During a sidestep, it doesn't matter where the gaps are.
  Detour& detour = monster.Detour;
  StartSidestepIfStuck(detour, monster.LocalPosition());
  if (engine::Time::Now() < detour.sidestepEnd) {
    const float otherSide = -detour.side;
    if (const auto step = StepAround(monster, detour.side)) return step;
    if (const auto step = StepAround(monster, otherSide)) return step;
  }

  const Vector2 fromHero = monster.LocalPosition() - hero.LocalPosition();
  if (engine::Length(fromHero) > reach + detourRange) return std::nullopt;
  const Circle circle = FindCircle(monster, reach);
  if (circle.IsFree(foundation::DirToAngle(fromHero))) return std::nullopt;

  // Stay on the same side if possible. A monster that chose again in every frame would turn back and forth.
  if (detour.side != 0) {
    if (const auto step = StepTowardsGap(monster, circle, {detour.side})) return step;
  }
  return StepTowardsGap(monster, circle, {1, -1});
}

// Goes one step around the hero. Returns nothing if a wall leaves too little of that step.
std::optional<Encirclement::Step> Encirclement::StepAround(BaseMonster& monster, float side) const {
  const Vector2 position = monster.LocalPosition(), fromHero = position - hero.LocalPosition();
  const float direction = foundation::DirToAngle(fromHero) + side * detourStep;
  const Vector2 next = hero.LocalPosition() + foundation::AngleToDir(direction) * engine::Length(fromHero);
  const Vector2 reached = monster.Movement().AttachedAgent()->ClampPosition(next);
  if (engine::Distance(reached, position) <= minDetour) return std::nullopt;
  return Step{.end = reached, .side = side};
}

// Goes one step towards the nearest gap on these sides of the hero.
std::optional<Encirclement::Step> Encirclement::StepTowardsGap(BaseMonster& monster, const Circle& circle,
                                                               const std::vector<float>& sides) const {
  const float direction = foundation::DirToAngle(monster.LocalPosition() - hero.LocalPosition());
  for (float turn = searchStep; turn <= 180; turn += searchStep) {
    for (const float side : sides) {
      const bool isGap = circle.IsFree(direction + side * turn);
      if (!isGap) continue;
      if (const auto step = StepAround(monster, side)) return step;
    }
  }
  return std::nullopt;
}

Encirclement::Circle Encirclement::FindCircle(BaseMonster& monster, float reach) {
  UpdateNeighbours();
  const float distance = engine::Distance(monster.LocalPosition(), hero.LocalPosition());
  Circle circle;
  for (const Neighbour& other : neighbours) {
    // Only monsters that stand closer to the hero are in the way. Some may have stopped in this very frame: if two
    // monsters arrive at the same time, the second one has to walk on.
    const bool isInTheWay = other.monster != &monster && other.distance < distance && !other.monster->IsMoving();
    if (!isInTheWay) continue;

    // Imagine that both stand at `reach` from the hero and touch each other. Then they form a triangle with the hero,
    // whose base is the sum of their radii. The touching angle is the one at the hero.
    const float halfBase = (monster.AvoidanceRadius() + other.avoidanceRadius) / 2;
    const float halfAngle = std::asin(std::min(halfBase / std::max(reach, 0.1f), 1.0f));
    circle.occupied.push_back(
        {.direction = other.direction, .touchingAngle = 2 * halfAngle / engine::degreesToRadians});
  }

  const bool isCrowded = !circle.HasGap();
  if (isCrowded) circle.spacing = 0;  // then it is enough that the monsters don't overlap
  return circle;
}

void Encirclement::UpdateNeighbours() {
  if (neighboursFrame == engine::Time::Frame()) return;
  neighboursFrame = engine::Time::Frame();
  neighbours.clear();
  for (BaseMonster* monster : hero.CurrentRoom()->Monsters()) {
    if (!monster->IsAlive()) continue;
    const Vector2 fromHero = monster->LocalPosition() - hero.LocalPosition();
    neighbours.push_back({.monster = monster,
                          .distance = engine::Length(fromHero),
                          .direction = foundation::DirToAngle(fromHero),
                          .avoidanceRadius = monster->AvoidanceRadius()});
  }
}

}  // namespace creatures
