#include "game/creatures/monsters/Surround.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "game/creatures/hero/Player.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/foundation/geometry/Ground.h"

namespace creatures {

using engine::Vector2;

namespace {

constexpr float nearby = 2.5f;         // beyond its reach; farther away it just comes
constexpr float step = 35, look = 10;  // degrees around the hero
constexpr float shortest = 0.5f;       // a step that a wall leaves shorter leads nowhere
constexpr float airy = 55;             // degrees between two, as long as there is room for that

struct Taken {
  float direction, width;  // degrees, seen from the hero
};

std::vector<Taken> PlacesTaken(const BaseMonster& monster, Player& hero, float distance, float reach, float least) {
  std::vector<Taken> taken;
  for (BaseMonster* other : hero.CurrentRoom()->Monsters()) {
    if (other == &monster || !other->IsAlive() || other->IsMoving()) continue;
    const Vector2 place = other->LocalPosition() - hero.LocalPosition();
    if (engine::Length(place) >= distance) continue;
    const float apart = (monster.ElbowRoom() + other->ElbowRoom()) / (2 * std::max(reach, 0.1f));
    const float width = 2 * std::asin(std::min(apart, 1.0f)) / engine::degreesToRadians;
    taken.push_back({foundation::DirToAngle(place), std::max(width, least)});
  }
  return taken;
}

bool IsFree(float direction, const std::vector<Taken>& taken) {
  return std::ranges::none_of(taken, [&](const Taken& other) {
    return std::abs(std::remainder(direction - other.direction, 360.0f)) < other.width;
  });
}

bool IsAnyFree(const std::vector<Taken>& taken) {
  for (float direction = 0; direction < 360; direction += look) {
    if (IsFree(direction, taken)) return true;
  }
  return false;
}

}  // namespace

std::optional<Vector2> WayRound(BaseMonster& monster, Player& hero, float reach) {
  const Vector2 place = monster.LocalPosition() - hero.LocalPosition();
  const float distance = engine::Length(place);
  const DynamicAgent* agent = monster.Movement().AttachedAgent();
  if (!agent || distance > reach + nearby) return std::nullopt;

  const float direction = foundation::DirToAngle(place);
  auto taken = PlacesTaken(monster, hero, distance, reach, airy);
  if (!IsAnyFree(taken)) taken = PlacesTaken(monster, hero, distance, reach, 0);
  if (IsFree(direction, taken)) return std::nullopt;
  for (float turn = look; turn <= 180; turn += look) {
    for (float side : {1.0f, -1.0f}) {
      if (!IsFree(direction + side * turn, taken)) continue;
      const Vector2 next = hero.LocalPosition() + foundation::AngleToDir(direction + side * step) * distance;
      const Vector2 reached = agent->ClampPosition(next);
      if (engine::Distance(reached, monster.LocalPosition()) > shortest) return reached;
    }
  }
  return std::nullopt;
}

}  // namespace creatures
