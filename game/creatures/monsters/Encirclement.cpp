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
constexpr float preferredSpacing = 55;             // degrees between neighbours, as long as there is room
constexpr float minProgress = 0.3f;                // metres within `patience`; otherwise it is stuck
constexpr double patience = 1, sidestepLength = 0.7;  // seconds

bool IsStuck(Encirclement::Detour& detour, Vector2 position) {
  const double now = engine::Time::Now();
  if (detour.lastProgressTime == 0 || engine::Distance(position, detour.lastProgress) > minProgress) {
    detour.lastProgress = position;
    detour.lastProgressTime = now;
  }
  return now - detour.lastProgressTime > patience;
}

}  // namespace

void Encirclement::UpdateNeighbours() {
  if (frame == engine::Time::Frame()) return;
  frame = engine::Time::Frame();
  neighbours.clear();
  for (BaseMonster* monster : hero.CurrentRoom()->Monsters()) {
    if (!monster->IsAlive()) continue;
    const Vector2 offset = monster->LocalPosition() - hero.LocalPosition();
    neighbours.push_back({monster, engine::Length(offset), foundation::DirToAngle(offset), monster->AvoidanceRadius()});
  }
}

// Checks on every call which monsters are standing: if two monsters arrive in the same frame, the second one moves on.
void Encirclement::FindOccupiedSectors(const BaseMonster& monster, float distance, float reach) {
  const float avoidanceRadius = monster.AvoidanceRadius();
  occupied.clear();
  for (const Neighbour& other : neighbours) {
    if (other.monster == &monster || other.distance >= distance || other.monster->IsMoving()) continue;
    // The angle between the two if they touch, both at `reach` from the hero.
    const float sineOfHalf = (avoidanceRadius + other.avoidanceRadius) / (2 * std::max(reach, 0.1f));
    const float spacing = 2 * std::asin(std::min(sineOfHalf, 1.0f)) / engine::degreesToRadians;
    occupied.push_back({other.direction, spacing});
  }
}

bool Encirclement::IsFree(float direction, float minSpacing) const {
  return std::ranges::none_of(occupied, [&](const OccupiedSector& other) {
    return std::abs(std::remainder(direction - other.direction, 360.0f)) < std::max(other.spacing, minSpacing);
  });
}

bool Encirclement::IsAnyFree(float minSpacing) const {
  for (float direction = 0; direction < 360; direction += searchStep) {
    if (IsFree(direction, minSpacing)) return true;
  }
  return false;
}

// One step around the hero. Empty if a wall leaves too little of it.
std::optional<Vector2> Encirclement::StepAround(BaseMonster& monster, float side) const {
  const Vector2 position = monster.LocalPosition(), offset = position - hero.LocalPosition();
  const float direction = foundation::DirToAngle(offset) + side * detourStep;
  const Vector2 next = hero.LocalPosition() + foundation::AngleToDir(direction) * engine::Length(offset);
  const Vector2 reached = monster.Movement().AttachedAgent()->ClampPosition(next);
  if (engine::Distance(reached, position) <= minDetour) return std::nullopt;
  monster.Detour.side = side;
  return reached;
}

// A stuck monster walks to the other side for a moment, whether there is a gap or not.
std::optional<Vector2> Encirclement::Sidestep(BaseMonster& monster) const {
  Detour& detour = monster.Detour;
  const double now = engine::Time::Now();
  if (IsStuck(detour, monster.LocalPosition()))
    detour = {.side = detour.side > 0 ? -1.0f : 1.0f, .sidestepEnd = now + sidestepLength};
  if (now >= detour.sidestepEnd) return std::nullopt;
  const float side = detour.side;
  const auto next = StepAround(monster, side);
  return next ? next : StepAround(monster, -side);
}

std::optional<Vector2> Encirclement::StepTowardsGap(BaseMonster& monster, std::initializer_list<float> sides,
                                                    float minSpacing) const {
  const float direction = foundation::DirToAngle(monster.LocalPosition() - hero.LocalPosition());
  for (float turn = searchStep; turn <= 180; turn += searchStep) {
    for (const float side : sides) {
      if (!IsFree(direction + side * turn, minSpacing)) continue;
      if (const auto next = StepAround(monster, side)) return next;
    }
  }
  return std::nullopt;
}

std::optional<Vector2> Encirclement::FindDetour(BaseMonster& monster, float reach) {
  if (!monster.Movement().AttachedAgent()) return std::nullopt;
  if (const auto next = Sidestep(monster)) return next;
  const Vector2 offset = monster.LocalPosition() - hero.LocalPosition();
  const float distance = engine::Length(offset);
  if (distance > reach + detourRange) return std::nullopt;

  UpdateNeighbours();
  FindOccupiedSectors(monster, distance, reach);
  const float minSpacing = IsAnyFree(preferredSpacing) ? preferredSpacing : 0;
  if (IsFree(foundation::DirToAngle(offset), minSpacing)) return std::nullopt;
  // Stay on the same side if possible. A monster that chose again in every frame would turn back and forth.
  const float side = monster.Detour.side;
  const auto next = side != 0 ? StepTowardsGap(monster, {side}, minSpacing) : std::nullopt;
  return next ? next : StepTowardsGap(monster, {1, -1}, minSpacing);
}

}  // namespace creatures
