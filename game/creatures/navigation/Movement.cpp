#include "game/creatures/navigation/Movement.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "game/combat/Creature.h"
#include "game/creatures/BaseCreature.h"
#include "game/creatures/CreatureController.h"
#include "game/creatures/CreatureSounds.h"
#include "game/world/rooms/Room.h"

namespace creatures {

using engine::Vector2;
using engine::Vector3;

namespace {

constexpr float standingSpeed = 0.09f;                  // any slower counts as standing
constexpr float standingTurn = 900, walkingTurn = 720;  // degrees per second

}  // namespace

float Movement::MaxMoveSpeed() const {
  return creature.Parameters().MovementSpeed();
}

Vector3 Movement::DirectionNormalized() const {
  const world::Room* room = creature.CurrentRoom();
  return agent && room ? room->DirLocalToWorld(agent->Direction()) : Vector3{};
}

// Walking

void Movement::Begin() {
  creature.Sound().PlayFootSteps();
  creature.Controller().SetIsMoving(true);
  creature.Controller().SetMoveSpeed(0);
}

void Movement::Walk() {
  if (CurrentMoveSpeed > standingSpeed) creature.VandalizeDestructibleRoomItems();
  const float top = MaxMoveSpeed();
  if (CurrentMoveSpeed < top) {
    CurrentMoveSpeed = std::min(CurrentMoveSpeed + creature.AccelerationSpeed() * engine::Time::Delta(), top);
  }
  if (agent) Turn();
  if (creature.AnimatorMoveSpeed() == 0) throw std::runtime_error("AnimatorMoveSpeed is zero (Base Creature)");
  creature.Controller().SetMoveSpeed(GetFactSpeed() / creature.AnimatorMoveSpeed());
}

void Movement::End() {
  creature.Sound().StopFootSteps();
  creature.Controller().SetIsMoving(false);
  creature.Controller().SetMoveSpeed(0);
  CurrentMoveSpeed = 0;
}

// Averages recent forward steps only, so that a turn or a frame without a step doesn't stop the walk animation.
float Movement::GetFactSpeed() {
  const float time = engine::Time::Delta();
  if (!agent || time <= 0) return 0;
  const bool looksAhead = engine::Dot(creature.Owner().Forward(), DirectionNormalized()) >= 0;
  const float speed = looksAhead ? std::min(engine::Length(agent->Delta3D) / time, CurrentMoveSpeed) : 0;
  if (speed > 0) {
    averageSpeed[replaceElemIndex] = speed;
    replaceElemIndex = (replaceElemIndex + 1) % averageSpeed.size();
  }
  float sum = 0;
  int steps = 0;
  for (float stepSpeed : averageSpeed) {
    sum += stepSpeed;
    if (stepSpeed > 0) ++steps;
  }
  return steps > 0 ? sum / static_cast<float>(steps) : 0;
}

// Facing

void Movement::LookAlong(Vector3 direction, float degreesPerSecond) {
  direction.y = 0;
  if (direction == Vector3{}) return;
  engine::Object& body = creature.Owner();
  body.SetRotation(engine::RotateTowards(body.Rotation(), engine::Rotation::Look(direction),
                                         degreesPerSecond * engine::Time::Delta()));
}

void Movement::LookAtTarget(float degreesPerSecond) {
  const world::ITargetable* target = creature.CurrentTarget();
  if (target) LookAlong(target->Position() - creature.Position(), degreesPerSecond);
}

void Movement::Turn() {
  if (CurrentMoveSpeed < standingSpeed) return LookAtTarget(standingTurn);
  if (FreezeRotation) return;
  // The faster it walks, the faster it turns.
  const float fixedShare = creature.WalkingTurnShare();
  const float pace = MaxMoveSpeed() > 0 ? CurrentMoveSpeed / MaxMoveSpeed() : 1;
  LookAlong(DirectionNormalized(), (fixedShare + pace * (1 - fixedShare)) * walkingTurn);
}

// Position

void Movement::PostProcessAstar() {
  if (!agent) return;
  agent->Speed = CurrentMoveSpeed;
  agent->Service();
  creature.Owner().SetPosition(creature.LocalToWorld(agent->LocalPosition()));
}

void Movement::PostProcessSkills() {
  if (FreezePosition || !agent) return;
  agent->ServiceMovementSkill(creature.WorldToLocal(creature.Position() + DeltaMove));
  creature.Owner().SetPosition(creature.LocalToWorld(agent->LocalPosition()) + engine::up * DeltaMove.y);
}

void Movement::ApplyRootMotion(Vector3 travel, Vector3 from, Vector3 direction) {
  const Vector3 step = from + engine::Rotation::Look(direction) * travel - creature.Position();
  DeltaMove += {step.x, travel.y, step.z};
}

void Movement::Reset() {
  CurrentMoveSpeed = 0;
  DeltaMove = {};
}

}  // namespace creatures
