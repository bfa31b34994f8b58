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
constexpr float minDetour = 0.5f;                  // of a step; not worth taking if a wall makes it shorter
constexpr float preferredSpacing = 55;             // degrees between neighbours, as long as there is room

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
    const float sineOfHalfWidth = (avoidanceRadius + other.avoidanceRadius) / (2 * std::max(reach, 0.1f));
    const float width = 2 * std::asin(std::min(sineOfHalfWidth, 1.0f)) / engine::degreesToRadians;
    occupied.push_back({other.direction, width});
  }
}

bool Encirclement::IsFree(float direction, float minSpacing) const {
  return std::ranges::none_of(occupied, [&](const OccupiedSector& other) {
    return std::abs(std::remainder(direction - other.direction, 360.0f)) < std::max(other.width, minSpacing);
  });
}

bool Encirclement::IsAnyFree(float minSpacing) const {
  for (float direction = 0; direction < 360; direction += searchStep) {
    if (IsFree(direction, minSpacing)) return true;
  }
  return false;
}

std::optional<Vector2> Encirclement::FindDetour(BaseMonster& monster, float reach) {
  const Vector2 offset = monster.LocalPosition() - hero.LocalPosition();
  const float distance = engine::Length(offset);
  const DynamicAgent* agent = monster.Movement().AttachedAgent();
  if (!agent || distance > reach + detourRange) return std::nullopt;

  UpdateNeighbours();
  FindOccupiedSectors(monster, distance, reach);
  const float direction = foundation::DirToAngle(offset);
  const float minSpacing = IsAnyFree(preferredSpacing) ? preferredSpacing : 0;
  if (IsFree(direction, minSpacing)) return std::nullopt;
  for (float turn = searchStep; turn <= 180; turn += searchStep) {
    for (float side : {1.0f, -1.0f}) {
      if (!IsFree(direction + side * turn, minSpacing)) continue;
      const Vector2 next = hero.LocalPosition() + foundation::AngleToDir(direction + side * detourStep) * distance;
      const Vector2 reached = agent->ClampPosition(next);
      if (engine::Distance(reached, monster.LocalPosition()) > minDetour) return reached;
    }
  }
  return std::nullopt;
}

}  // namespace creatures
