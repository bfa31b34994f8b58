#include "game/creatures/AttackMovement.h"

#include <algorithm>
#include <cmath>

#include "game/creatures/BaseCreature.h"
#include "game/creatures/CreatureAnimation.h"
#include "game/creatures/LeapLanding.h"
#include "game/world/rooms/Room.h"

namespace creatures {

using combat::AttackPart;
using engine::Vector2;
using engine::Vector3;
using MovementTypes = AttackPart::MovementTypes;

Vector2 FindLanding(BaseCreature& creature, const combat::Attack& attack, const AttackPart& flight) {
  const DynamicAgent* agent = creature.Movement().AttachedAgent();
  if (!agent) return creature.LocalPosition();
  return FindLanding({.creature = creature,
                      .agent = *agent,
                      .range = flight.movement,
                      .attackReach = attack.Reach(),
                      .crossesLowObstacles = flight.movementType == MovementTypes::Leap,
                      .passesEnemies = creature.Style().leapsPastEnemies,
                      .threat = creature.FindThreatToEscape(attack),
                      .random = creature.Random()},
                     flight.targetingType);
}

void AttackMovement::BeginPart(const AttackPart& newPart) {
  part = &newPart;
  flown = 0;
  const Vector2 localAim = FindAim();
  const Vector2 toAim = localAim - creature.LocalPosition();
  const bool isAlreadyThere = toAim == Vector2{};
  aimDirection = isAlreadyThere ? creature.Owner().Forward() : creature.CurrentRoom()->DirLocalToWorld(toAim);
  aim = creature.LocalToWorld(localAim);
  start = creature.Position();
}

// Returns a position in the frame of the room. Without a target, this is the creature's own.
Vector2 AttackMovement::FindAim() const {
  if (part->IsFlight()) return FindLanding(creature, *creature.Attacker().CurrentAttack(), *part);
  combat::ITargetable* target = creature.CurrentTarget();
  return target ? target->LocalPosition() : creature.LocalPosition();
}

void AttackMovement::Turn() {
  constexpr float degreesPerSecond = 1080;
  creature.Movement().LookAlong(aimDirection, degreesPerSecond);
}

void AttackMovement::Move(float progress) {
  switch (part->movementType) {
    case MovementTypes::Dash:
    case MovementTypes::Leap:
      return Fly(progress);
    case MovementTypes::Root:
      return MoveWithAnimation();
    case MovementTypes::Free:
      creature.MoveState_Update();
      return creature.FollowAgent();
  }
}

void AttackMovement::Fly(float progress) {
  const Vector3 last = engine::Lerp(start, aim, flown);
  const Vector3 next = engine::Lerp(start, aim, progress);
  flown = progress;
  creature.Movement().deltaMove = {next.x - last.x, 0, next.z - last.z};

  float height = next.y;
  if (part->movementType == MovementTypes::Leap) {
    constexpr float jumpHeight = 2;
    const float fromTop = 2 * progress - 1;                   // -1 at the start, 0 at the highest point, 1 at the end
    height += jumpHeight * std::sqrt(1 - fromTop * fromTop);  // half an ellipse
  }
  // `height` is in world space, but the creature needs its height above the floor below it. On stairs, this floor is
  // higher or lower than at the start. The height must not be negative, or a dash up the stairs would lead through the
  // steps.
  const float floor = creature.LocalToWorld(creature.LocalPosition()).y;
  creature.Movement().heightAboveFloor = std::max(0.0f, height - floor);
}

// A single animation plays during all parts, so its time counts from the start of the attack.
void AttackMovement::MoveWithAnimation() {
  if (!animation) return;
  const auto time = static_cast<float>(creature.Attacker().Execution()->time);
  const Vector3 travel = animation->TravelAt(time * creature.Animation().AttackClipSpeed());  // relative to its facing
  creature.Movement().deltaMove += engine::Rotation::Look(aimDirection) * (travel - lastTravel);
  lastTravel = travel;
}

void AttackMovement::Land() {
  if (part->IsFlight()) creature.Animation().Land();
}

}  // namespace creatures
