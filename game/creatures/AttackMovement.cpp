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
  return ChooseLanding({.creature = creature,
                        .agent = *agent,
                        .range = flight.movement,
                        .attackReach = attack.Reach(),
                        .crossesLowObstacles = flight.movementType == MovementTypes::Leap,
                        .targetingType = flight.targetingType,
                        .threat = creature.FindThreatToEscape(attack),
                        .random = creature.Random()});
}

void AttackMovement::BeginPart(const AttackPart& newPart) {
  part = &newPart;
  flown = 0;
  start = creature.Position();
  const Vector2 localAim = FindLocalAim();
  aim = creature.LocalToWorld(localAim);
  const Vector2 localDirection = localAim - creature.LocalPosition();
  const bool isAlreadyThere = localDirection == Vector2{};
  aimDirection = isAlreadyThere ? creature.Owner().Forward() : creature.CurrentRoom()->DirLocalToWorld(localDirection);
}

// In the frame of the room. Without a target, the creature aims at its own position.
Vector2 AttackMovement::FindLocalAim() const {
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
      // The creature is in its attack state, but also does what it does in its move state.
      creature.MoveState_Update();
      return creature.FollowAgent();
  }
}

// The creature flies along a straight line from `start` to `aim`. On stairs, this line goes up or down. A leap follows
// an arc above the line.
void AttackMovement::Fly(float progress) {
  const Vector3 last = engine::Lerp(start, aim, flown);
  const Vector3 next = engine::Lerp(start, aim, progress);
  flown = progress;
  creature.Movement().deltaMove += {next.x - last.x, 0, next.z - last.z};

  float height = next.y;
  if (part->movementType == MovementTypes::Leap) {
    constexpr float jumpHeight = 2;
    const float fromTop = 2 * progress - 1;                   // -1 at the start, 0 at the highest point, 1 at the end
    height += jumpHeight * std::sqrt(1 - fromTop * fromTop);  // half an ellipse
  }

  // `Movement` needs the height above the floor at this place. Steps can rise above the line. Then the creature stays
  // on top of them.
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
