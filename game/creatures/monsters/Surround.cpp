#include "game/creatures/monsters/Surround.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "game/creatures/hero/Player.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/foundation/geometry/Ground.h"

namespace creatures {

using engine::Vector2;

namespace {

constexpr float nearby = 2.5f;         // beyond its reach; from farther away it walks straight to the hero
constexpr float step = 35, look = 10;  // degrees around the hero
constexpr float shortest = 0.5f;       // of a step; not worth taking if a wall makes it shorter
constexpr float airy = 55;             // degrees between neighbours, as long as there is room

}  // namespace

void Surround::LookRound() {
  if (frame == engine::Time::Frame()) return;
  frame = engine::Time::Frame();
  others.clear();
  for (BaseMonster* monster : hero.CurrentRoom()->Monsters()) {
    if (!monster->IsAlive()) continue;
    const Vector2 place = monster->LocalPosition() - hero.LocalPosition();
    others.push_back({monster, engine::Length(place), foundation::DirToAngle(place), monster->ElbowRoom()});
  }
}

// Checks on every call who is standing: if two monsters arrive in the same frame, the second one moves on.
void Surround::FindPlacesTaken(const BaseMonster& monster, float distance, float reach) {
  const float elbowRoom = monster.ElbowRoom();
  taken.clear();
  for (const Other& other : others) {
    if (other.monster == &monster || other.distance >= distance || other.monster->IsMoving()) continue;
    const float apart = (elbowRoom + other.elbowRoom) / (2 * std::max(reach, 0.1f));
    taken.push_back({other.direction, 2 * std::asin(std::min(apart, 1.0f)) / engine::degreesToRadians});
  }
}

bool Surround::IsFree(float direction, float least) const {
  return std::ranges::none_of(taken, [&](const Taken& other) {
    return std::abs(std::remainder(direction - other.direction, 360.0f)) < std::max(other.width, least);
  });
}

bool Surround::IsAnyFree(float least) const {
  for (float direction = 0; direction < 360; direction += look) {
    if (IsFree(direction, least)) return true;
  }
  return false;
}

std::optional<Vector2> Surround::WayRound(BaseMonster& monster, float reach) {
  const Vector2 place = monster.LocalPosition() - hero.LocalPosition();
  const float distance = engine::Length(place);
  const DynamicAgent* agent = monster.Movement().AttachedAgent();
  if (!agent || distance > reach + nearby) return std::nullopt;

  LookRound();
  FindPlacesTaken(monster, distance, reach);
  const float direction = foundation::DirToAngle(place);
  const float least = IsAnyFree(airy) ? airy : 0;
  if (IsFree(direction, least)) return std::nullopt;
  for (float turn = look; turn <= 180; turn += look) {
    for (float side : {1.0f, -1.0f}) {
      if (!IsFree(direction + side * turn, least)) continue;
      const Vector2 next = hero.LocalPosition() + foundation::AngleToDir(direction + side * step) * distance;
      const Vector2 reached = agent->ClampPosition(next);
      if (engine::Distance(reached, monster.LocalPosition()) > shortest) return reached;
    }
  }
  return std::nullopt;
}

}  // namespace creatures
