#include "game/creatures/monsters/Encirclement.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "game/creatures/hero/Player.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/foundation/geometry/Ground.h"

namespace creatures {

using engine::Vector2;

using Way = Encirclement::Way;

namespace {

// Clockwise angles are negative.
float Sign(Way way) {
  return way == Way::Clockwise ? -1.0f : 1.0f;
}

Way Opposite(std::optional<Way> way) {
  return way == Way::CounterClockwise ? Way::Clockwise : Way::CounterClockwise;
}

// Call it in every frame while the monster walks. If it has hardly moved for a second, it is stuck. Then it turns back
// for a moment.
void TurnBackIfStuck(Encirclement::Detour& detour, Vector2 position) {
  constexpr float minProgress = 0.3f;           // metres
  constexpr double patience = 1, moment = 0.7;  // seconds
  const double now = engine::Time::Now();
  const bool gotAhead = !detour.progress || engine::Distance(position, detour.progress->position) > minProgress;
  if (gotAhead) detour.progress = {.position = position, .time = now};

  const bool isStuck = now - detour.progress->time > patience;
  if (!isStuck) return;
  detour.way = Opposite(detour.way);
  detour.turnedBackUntil = now + moment;
  detour.progress.reset();
}

}  // namespace

// The monsters that stand around the hero. All angles are in degrees, as seen from the hero.
struct Encirclement::Circle {
  struct Member {
    float direction;
    float touchingAngle;  // if the next monster came closer than this, the two would overlap
  };
  static constexpr float preferredSpacing = 55, searchStep = 10, noGap = 360;

  std::vector<Member> members;
  float spacing = preferredSpacing;  // the next monster keeps at least this angle from each member

  // Could another monster stand in this direction?
  bool IsFree(float direction) const {
    return std::ranges::none_of(members, [&](const Member& member) {
      const float angle = std::abs(std::remainder(direction - member.direction, 360.0f));
      return angle < std::max(spacing, member.touchingAngle);
    });
  }
  bool IsFull() const {
    for (float direction = 0; direction < 360; direction += searchStep) {
      if (IsFree(direction)) return false;
    }
    return true;
  }
  // Returns how far it is from a direction to the next free one. Searches half the circle, and returns `noGap` if there
  // is none.
  float AngleToGap(float direction, Way way) const {
    for (float angle = searchStep; angle <= 180; angle += searchStep) {
      if (IsFree(direction + Sign(way) * angle)) return angle;
    }
    return noGap;
  }
};

std::optional<Vector2> Encirclement::FindDetour(Hunter& monster, float reach) {
  if (!monster.Movement().AttachedAgent()) return std::nullopt;
  for (const Way way : ChooseWays(monster, reach)) {
    const auto next = StepAround(monster, way);
    if (!next) continue;  // there is a wall
    monster.Detour.way = way;
    return next;
  }
  return std::nullopt;
}

// Returns the ways around the hero that the monster should try, the better one first. Returns none if it should walk
// straight to the hero.
std::vector<Way> Encirclement::ChooseWays(Hunter& monster, float reach) {
  // While it has turned back, it doesn't matter where the gaps are.
  Detour& detour = monster.Detour;
  TurnBackIfStuck(detour, monster.LocalPosition());
  if (engine::Time::Now() < detour.turnedBackUntil) return {*detour.way, Opposite(detour.way)};

  // It only makes a detour when it is close to the circle.
  constexpr float detourRange = 2.5f;
  const Vector2 fromHero = monster.LocalPosition() - hero.LocalPosition();
  if (engine::Length(fromHero) > reach + detourRange) return {};

  const Circle circle = FindCircle(monster, reach);
  const float direction = foundation::DirToAngle(fromHero);
  if (circle.IsFree(direction)) return {};

  // It takes the way to the nearest gap. But once it is on a detour, it goes on in the same way as long as there is a
  // gap. If it chose again in every frame, it would turn back and forth.
  const auto angleToGap = [&](Way way) { return circle.AngleToGap(direction, way); };
  const auto hasGap = [&](Way way) { return angleToGap(way) < Circle::noGap; };
  Way best = angleToGap(Way::CounterClockwise) <= angleToGap(Way::Clockwise) ? Way::CounterClockwise : Way::Clockwise;
  if (detour.way && hasGap(*detour.way)) best = *detour.way;

  std::vector<Way> ways{best, Opposite(best)};
  std::erase_if(ways, [&](Way way) { return !hasGap(way); });
  return ways;
}

// Returns the end of a step around the hero. Returns nothing if a wall leaves too little of the step.
std::optional<Vector2> Encirclement::StepAround(Hunter& monster, Way way) const {
  constexpr float step = 35;         // degrees around the hero
  constexpr float minLength = 0.5f;  // metres
  const Vector2 position = monster.LocalPosition(), fromHero = position - hero.LocalPosition();
  const float direction = foundation::DirToAngle(fromHero) + Sign(way) * step;
  const Vector2 next = hero.LocalPosition() + foundation::AngleToDir(direction) * engine::Length(fromHero);
  const Vector2 reached = monster.Movement().AttachedAgent()->ClampPosition(next);
  if (engine::Distance(reached, position) <= minLength) return std::nullopt;
  return reached;
}

// Finds the circle that this monster wants to join.
Encirclement::Circle Encirclement::FindCircle(Hunter& monster, float reach) {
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
    circle.members.push_back({.direction = other.direction, .touchingAngle = 2 * halfAngle / engine::degreesToRadians});
  }
  if (circle.IsFull()) circle.spacing = 0;  // then it is enough that the monsters don't overlap
  return circle;
}

void Encirclement::UpdateNeighbours() {
  if (neighboursFrame == engine::Time::Frame()) return;
  neighboursFrame = engine::Time::Frame();
  neighbours.clear();
  for (Hunter* monster : hero.CurrentRoom()->Monsters()) {
    if (!monster->IsAlive()) continue;
    const Vector2 fromHero = monster->LocalPosition() - hero.LocalPosition();
    neighbours.push_back({.monster = monster,
                          .distance = engine::Length(fromHero),
                          .direction = foundation::DirToAngle(fromHero),
                          .avoidanceRadius = monster->AvoidanceRadius()});
  }
}

}  // namespace creatures
