#include "game/creatures/monsters/Encirclement.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/foundation/geometry/Ground.h"

namespace creatures {

using engine::Vector2;

static Vector2 FromHero(Hunter& monster) {
  return monster.LocalPosition() - monster.hero->LocalPosition();
}

// If the monster has hardly moved for a second, it is stuck. Then it turns back for a moment.
static void TurnBackIfStuck(Encirclement::Detour& detour, Vector2 position) {
  constexpr float minProgress = 0.3f;           // metres
  constexpr double patience = 1, moment = 0.7;  // seconds
  const double now = engine::Time::Now();
  const bool gotAhead = !detour.progress || engine::Distance(position, detour.progress->position) > minProgress;
  if (gotAhead) detour.progress = {.position = position, .time = now};
  if (now - detour.progress->time <= patience) return;

  detour.way = Opposite(detour.way.value_or(Way::Clockwise));
  detour.turnedBackUntil = now + moment;
  detour.progress.reset();
}

std::optional<Vector2> Encirclement::FindDetour(Hunter& monster, float reach) {
  if (!monster.Movement().AttachedAgent()) return std::nullopt;
  TurnBackIfStuck(monster.detour, monster.LocalPosition());
  for (const Way way : ChooseWays(monster, reach)) {
    const auto next = StepAround(monster, way);
    if (!next) continue;  // there is a wall
    monster.detour.way = way;
    return next;
  }
  return std::nullopt;  // there is no need for a detour, or there are walls on both sides
}

// Returns the ways around the hero that the monster should try, the better one first. Returns none if it should walk
// straight to the hero.
std::vector<Way> Encirclement::ChooseWays(Hunter& monster, float reach) {
  const Detour& detour = monster.detour;
  const bool isTurnedBack = engine::Time::Now() < detour.turnedBackUntil;
  if (isTurnedBack) return {*detour.way, Opposite(*detour.way)};  // wherever the gaps are

  // It only looks for a gap when it is close to the circle.
  constexpr float range = 2.5f;
  const Vector2 fromHero = FromHero(monster);
  if (engine::Length(fromHero) > reach + range) return {};

  const AttackCircle circle = FindCircle(monster, reach);
  const float direction = foundation::DirToAngle(fromHero);
  if (circle.IsFree(direction)) return {};

  const float clockwise = circle.AngleToGap(direction, Way::Clockwise);
  const float counterClockwise = circle.AngleToGap(direction, Way::CounterClockwise);
  const Way shorter = clockwise < counterClockwise ? Way::Clockwise : Way::CounterClockwise;
  // The monster keeps to its way. If it took the shorter one in every frame, it would turn back and forth.
  const Way best = detour.way.value_or(shorter);
  std::vector<Way> ways{best, Opposite(best)};
  if (clockwise == AttackCircle::noGap) std::erase(ways, Way::Clockwise);
  if (counterClockwise == AttackCircle::noGap) std::erase(ways, Way::CounterClockwise);
  return ways;
}

// Returns the end of a step around the hero. Returns nothing if a wall leaves too little of the step.
std::optional<Vector2> Encirclement::StepAround(Hunter& monster, Way way) const {
  constexpr float step = 35;         // degrees around the hero
  constexpr float minLength = 0.5f;  // metres
  const Vector2 fromHero = FromHero(monster);
  const float direction = foundation::DirToAngle(fromHero) + Sign(way) * step;
  const Vector2 next = monster.hero->LocalPosition() + foundation::AngleToDir(direction) * engine::Length(fromHero);
  const Vector2 reached = monster.Movement().AttachedAgent()->ClampPosition(next);
  if (engine::Distance(reached, monster.LocalPosition()) <= minLength) return std::nullopt;
  return reached;
}

// Finds the circle that this monster wants to join: all that stand closer to the hero.
AttackCircle Encirclement::FindCircle(Hunter& monster, float reach) {
  UpdateNeighbours();
  const float distance = engine::Length(FromHero(monster));
  std::vector<AttackCircle::Monster> standing;
  for (const Neighbour& other : neighbours) {
    const bool isStanding = !other.monster->IsMoving();  // maybe since this very frame
    if (other.monster == &monster || !isStanding || other.distance >= distance) continue;
    standing.push_back({.direction = other.direction,
                        .touchingAngle = TouchingAngle(monster.AvoidanceRadius(), other.avoidanceRadius, reach)});
  }
  return AttackCircle(std::move(standing));
}

void Encirclement::UpdateNeighbours() {
  if (neighboursFrame == engine::Time::Frame()) return;
  neighboursFrame = engine::Time::Frame();
  neighbours.clear();
  for (Hunter* monster : room.All()) {
    if (!monster->IsAlive()) continue;
    const Vector2 fromHero = FromHero(*monster);
    neighbours.push_back({.monster = monster,
                          .distance = engine::Length(fromHero),
                          .direction = foundation::DirToAngle(fromHero),
                          .avoidanceRadius = monster->AvoidanceRadius()});
  }
}

}  // namespace creatures
