#include "game/creatures/navigation/Movement.h"

#include <algorithm>
#include <numeric>

#include "engine/core/Time.h"
#include "game/combat/CreatureStats.h"
#include "game/creatures/BaseCreature.h"
#include "game/creatures/CreatureAnimation.h"
#include "game/creatures/CreatureSounds.h"
#include "game/world/rooms/Room.h"

namespace creatures {

using engine::Vector3;

namespace {

constexpr float standingSpeed = 0.09f;                  // any slower counts as standing
constexpr float standingTurn = 900, walkingTurn = 720;  // degrees per second

}  // namespace

// Walking

float Movement::MaxMoveSpeed() const {
  return creature.Stats().MovementSpeed();
}

void Movement::Begin() {
  creature.Sound().PlayFootSteps();
  creature.Animation().SetIsMoving(true);
  creature.Animation().SetMoveSpeed(0);
}

void Movement::Walk() {
  if (currentMoveSpeed > standingSpeed) creature.VandalizeDestructibleRoomItems();

  const float top = MaxMoveSpeed();
  if (currentMoveSpeed < top) {
    const float gain = acceleration * engine::Time::Delta();
    currentMoveSpeed = std::min(currentMoveSpeed + gain, top);
  }
  if (agent) LookWhereItWalks();

  const float animatedSpeed = creature.AnimatorMoveSpeed();  // for which the walk animation was made
  if (animatedSpeed == 0) throw std::runtime_error("AnimatorMoveSpeed is zero (Base Creature)");
  creature.Animation().SetMoveSpeed(LegSpeed() / animatedSpeed);
}

void Movement::End() {
  creature.Sound().StopFootSteps();
  creature.Animation().SetIsMoving(false);
  creature.Animation().SetMoveSpeed(0);
  currentMoveSpeed = 0;
}

// The speed at which the legs should move: the average of the last forward steps. The speed of a single step would stop
// the legs whenever the creature turns or is held up for a frame.
float Movement::LegSpeed() {
  const float time = engine::Time::Delta();
  if (!agent || time <= 0) return 0;

  const float speedOfStep = std::min(engine::Length(agent->delta3D) / time, currentMoveSpeed);
  // A creature that hasn't turned round yet walks backwards for a moment.
  const bool isForward = engine::Dot(creature.Owner().Forward(), WalkingDirection()) >= 0;
  if (isForward && speedOfStep > 0) lastSpeeds.push_back(speedOfStep);
  constexpr size_t limit = 5;
  if (lastSpeeds.size() > limit) lastSpeeds.pop_front();

  if (lastSpeeds.empty()) return 0;
  const float sum = std::accumulate(lastSpeeds.begin(), lastSpeeds.end(), 0.0f);
  return sum / static_cast<float>(lastSpeeds.size());
}

// Facing

Vector3 Movement::WalkingDirection() const {
  const world::Room* room = creature.CurrentRoom();
  return agent && room ? room->DirLocalToWorld(agent->Direction()) : Vector3{};
}

void Movement::LookAlong(Vector3 direction, float degreesPerSecond) {
  direction.y = 0;
  if (direction == Vector3{}) return;
  engine::Object& body = creature.Owner();
  body.SetRotation(engine::RotateTowards(body.Rotation(), engine::Rotation::Look(direction),
                                         degreesPerSecond * engine::Time::Delta()));
}

void Movement::LookAtTarget(float degreesPerSecond) {
  const combat::ITargetable* target = creature.CurrentTarget();
  if (target) LookAlong(target->Position() - creature.Position(), degreesPerSecond);
}

// Before a creature gets going, it turns to its target. After that, it looks where it walks.
void Movement::LookWhereItWalks() {
  if (currentMoveSpeed < standingSpeed) return LookAtTarget(standingTurn);
  if (engine::Time::Now() < keepsFacingUntil) return;

  // The faster it walks, the faster it turns. At its full speed, this is `walkingTurn`.
  const float pace = MaxMoveSpeed() > 0 ? currentMoveSpeed / MaxMoveSpeed() : 1;
  const float slowest = creature.SlowestTurnShare();
  const float share = slowest + pace * (1 - slowest);
  LookAlong(WalkingDirection(), share * walkingTurn);
}

// Placing the body

void Movement::FollowAgent() {
  if (!agent) return;
  agent->Update(currentMoveSpeed);
  creature.Owner().SetPosition(creature.LocalToWorld(agent->LocalPosition()));
}

void Movement::ApplyDeltaMove() {
  if (freezePosition || !agent) return;
  agent->FollowBody(creature.WorldToLocal(creature.Position() + deltaMove));
  // `FollowBody` may have taken the hero through a door. Then both the agent's position and `LocalToWorld` already
  // refer to the new room.
  const Vector3 onFloor = creature.LocalToWorld(agent->LocalPosition());
  creature.Owner().SetPosition(onFloor + engine::up * heightAboveFloor);
}

void Movement::Reset() {
  currentMoveSpeed = 0;
  deltaMove = {};
  heightAboveFloor = 0;
}

}  // namespace creatures
