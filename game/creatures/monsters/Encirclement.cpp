#include "game/creatures/monsters/Encirclement.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "game/creatures/hero/Player.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/foundation/geometry/Ground.h"

namespace creatures {

using engine::Vector2;

// The directions in which other monsters stand around the hero. All angles are in degrees, as seen from the hero.
struct Encirclement::Circle {
  struct Other {
    float direction;
    float spacing;  // the next monster must keep at least this angle from it
  };
  std::vector<Other> others;

  bool IsFree(float direction) const {
    return std::ranges::none_of(others, [&](const Other& other) {
      return std::abs(std::remainder(direction - other.direction, 360.0f)) < other.spacing;
    });
  }
  bool HasGap() const {
    for (float direction = 0; direction < 360; direction += searchStep) {
      if (IsFree(direction)) return true;
    }
    return false;
  }
  // Returns the angle from a direction to the nearest gap on one side. If there is none, this is more than 180.
  float AngleToGap(float direction, float side) const {
    float angle = searchStep;
    while (angle <= 180 && !IsFree(direction + side * angle)) angle += searchStep;
    return angle;
  }

 private:
  static constexpr float searchStep = 10;
};

namespace {

// Has the monster hardly moved for a while? Call it in every frame while the monster is on its way.
bool IsStuck(Encirclement::Detour& detour, Vector2 position) {
  constexpr float minProgress = 0.3f;  // metres
  constexpr double patience = 1;       // seconds
  const double now = engine::Time::Now();
  const bool hasJustSetOff = !detour.lastProgressTime;
  if (hasJustSetOff || engine::Distance(position, detour.lastProgress) > minProgress) {
    detour.lastProgress = position;
    detour.lastProgressTime = now;
    return false;
  }
  return now - *detour.lastProgressTime > patience;
}

}  // namespace

std::optional<Vector2> Encirclement::FindDetour(BaseMonster& monster, float reach) {
  if (!monster.Movement().AttachedAgent()) return std::nullopt;

  Detour& detour = monster.Detour;
  if (IsStuck(detour, monster.LocalPosition())) {
    constexpr double moment = 0.7;  // seconds
    detour.side = detour.side > 0 ? -1.0f : 1.0f;
    detour.otherSideUntil = engine::Time::Now() + moment;
    detour.lastProgressTime.reset();
  }
  if (engine::Time::Now() < detour.otherSideUntil) {
    // For now, it doesn't matter where the gaps are. If a wall is in the way, it turns back.
    const float side = detour.side;
    if (const auto next = StepAround(monster, side)) return next;
    if (const auto next = StepAround(monster, -side)) return next;
  }

  constexpr float detourRange = 2.5f;  // from farther away, it walks straight to the hero
  const Vector2 fromHero = monster.LocalPosition() - hero.LocalPosition();
  if (engine::Length(fromHero) > reach + detourRange) return std::nullopt;

  constexpr float preferredSpacing = 55;
  Circle circle = FindCircle(monster, reach, preferredSpacing);
  const bool isCrowded = !circle.HasGap();
  if (isCrowded) circle = FindCircle(monster, reach, 0);  // then it is enough that the monsters don't overlap
  const float direction = foundation::DirToAngle(fromHero);
  if (circle.IsFree(direction)) return std::nullopt;

  // It stays on the same side if possible. If it chose again in every frame, it would turn back and forth.
  const float left = circle.AngleToGap(direction, 1), right = circle.AngleToGap(direction, -1);
  const float nearerSide = left <= right ? 1 : -1;
  for (const float side : {detour.side, nearerSide, -nearerSide}) {
    const bool hasGap = (side > 0 ? left : right) <= 180;
    if (side == 0 || !hasGap) continue;
    if (const auto next = StepAround(monster, side)) return next;
  }
  return std::nullopt;
}

// Returns the end of a step around the hero, on this side. Returns nothing if a wall leaves too little of the step.
std::optional<Vector2> Encirclement::StepAround(BaseMonster& monster, float side) const {
  constexpr float step = 35;         // degrees around the hero
  constexpr float minLength = 0.5f;  // metres
  const Vector2 position = monster.LocalPosition(), fromHero = position - hero.LocalPosition();
  const float direction = foundation::DirToAngle(fromHero) + side * step;
  const Vector2 next = hero.LocalPosition() + foundation::AngleToDir(direction) * engine::Length(fromHero);
  const Vector2 reached = monster.Movement().AttachedAgent()->ClampPosition(next);
  if (engine::Distance(reached, position) <= minLength) return std::nullopt;
  monster.Detour.side = side;
  return reached;
}

// Finds the monsters that are in the way of this one. It keeps at least `spacing` degrees from each of them.
Encirclement::Circle Encirclement::FindCircle(BaseMonster& monster, float reach, float spacing) {
  UpdateNeighbours();
  const float distance = engine::Distance(monster.LocalPosition(), hero.LocalPosition());
  Circle circle;
  for (const Neighbour& other : neighbours) {
    // Only monsters that stand closer to the hero are in the way. Some may have stopped in this very frame: if two
    // monsters arrive at the same time, the second one has to walk on.
    const bool isInTheWay = other.monster != &monster && other.distance < distance && !other.monster->IsMoving();
    if (!isInTheWay) continue;

    // Imagine that both stand at `reach` from the hero and touch each other. Then they form a triangle with the hero,
    // whose base is the sum of their radii. They need at least the angle at the hero.
    const float halfBase = (monster.AvoidanceRadius() + other.avoidanceRadius) / 2;
    const float halfAngle = std::asin(std::min(halfBase / std::max(reach, 0.1f), 1.0f));
    const float touchingAngle = 2 * halfAngle / engine::degreesToRadians;
    circle.others.push_back({.direction = other.direction, .spacing = std::max(spacing, touchingAngle)});
  }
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
