#include "game/creatures/navigation/DynamicAgent.h"

#include <limits>

#include "engine/core/Time.h"
#include "game/creatures/navigation/NavData.h"
#include "game/foundation/Log.h"
#include "game/foundation/geometry/Ground.h"

namespace creatures {

using engine::Vector2;
using engine::Vector3;
using foundation::To2;
using foundation::To3;

namespace {

constexpr double transitionLength = 0.3;
// Seconds to look ahead for collisions. An idle agent only avoids imminent ones.
constexpr float idleHorizon = 0.3f, movingHorizon = 0.5f;

// The target may be the agent of a creature, which moves, or a point such as a door.
bool IsCreature(const Agent* target) {
  return target && !target->IsStatic();
}

}  // namespace

DynamicAgent::DynamicAgent(NavData& nav, CreatureAgentType type, Vector2 direction)
    : Agent({}), Type(type), nav(nav), direction(direction) {}

// Orders

void DynamicAgent::MoveTo(Agent* newTarget, float speed) {
  if (newTarget && newTarget == target.Get()) return;
  if (IsCreature(newTarget) && !newTarget->IsActive) LOG_ERROR("inactive target {}", newTarget->Name);
  Stop();
  if (!newTarget) return;
  target = newTarget;
  fullSpeed = speed;
  SearchPath();
}

void DynamicAgent::SearchPath() {
  state = AgentStateEnum::Moving;
  searchTime = engine::Time::Now();
  nav.Mesh().FindPath(LocalPosition3D, target->LocalPosition3D, waypoints);
  nextWaypoint = 0;
  steeringTarget = NextWaypoint();
}

void DynamicAgent::MoveForwardTo(Vector2 point, float speed) {
  Stop();
  state = AgentStateEnum::Forwarding;
  fullSpeed = speed;
  steeringTarget = To3(ClampPosition(point));
}

void DynamicAgent::Stop() {
  state = AgentStateEnum::Idle;
  fullSpeed = 0;
  steeringTarget = LocalPosition3D;
  target = nullptr;
  waypoints.clear();
  nextWaypoint = 0;
}

// Corrections

void DynamicAgent::Restart() {
  if (target) SearchPath();
}

void DynamicAgent::ServiceMovementSkill(Vector2 point) {
  Delta3D = To3(point) - LocalPosition3D;
  LocalPosition3D = To3(point);
  steeringTarget = LocalPosition3D;
  ReachWaypoints();
  UpdateDirection();
}

void DynamicAgent::Transition(Vector2 newDirection) {
  transition = {.direction = newDirection, .end = engine::Time::Now() + transitionLength};
}

void DynamicAgent::Reset() {
  Stop();
  Speed = 0;
  Delta3D = {};
  velocity = {};
  transition.reset();
}

Vector2 DynamicAgent::ClampPosition(Vector2 point) const {
  const auto exit = nav.Mesh().Raycast(LocalPosition3D, To3(point));
  return exit ? To2(*exit) : point;
}

// Carrying out the order

void DynamicAgent::Service() {
  // These aren't alternatives: an agent that arrives in this frame stands still for the rest of it.
  if (state == AgentStateEnum::Moving) FollowPath();
  if (state == AgentStateEnum::Forwarding) WalkStraight();
  if (state == AgentStateEnum::Idle) StandStill();
}

void DynamicAgent::FollowPath() {
  if (IsCreature(target.Get()) && !waypoints.empty()) waypoints.back() = target->LocalPosition3D;
  Step();
  ReachWaypoints();
  UpdateDirection();

  // The target may have gone somewhere else, so that another path is shorter by now.
  const bool isPathOutdated = engine::Time::Now() - searchTime > pathRestartInterval;
  if (state == AgentStateEnum::Moving && IsCreature(target.Get()) && isPathOutdated) SearchPath();
}

void DynamicAgent::ReachWaypoints() {
  while (HasNextWaypoint() && engine::Distance(LocalPosition3D, NextWaypoint()) < waypointReachDistance) {
    OnWaypointReachedEvent.Raise();
    const bool isLast = nextWaypoint + 1 >= waypoints.size();
    if (isLast) {
      ReachTarget();
    } else {
      ++nextWaypoint;
      steeringTarget = NextWaypoint();
    }
  }
}

void DynamicAgent::WalkStraight() {
  UpdateDirection();
  Step();
  if (engine::Distance(LocalPosition3D, steeringTarget) < waypointReachDistance) ReachTarget();
}

void DynamicAgent::StandStill() {
  fullSpeed = 0;
  steeringTarget = LocalPosition3D;
  UpdateDirection();
  Step();  // others may push it aside
}

// The order is complete. A listener may immediately give the next one.
void DynamicAgent::ReachTarget() {
  const engine::Ref<Agent> reached = target;
  Stop();
  OnTargetReachedEvent.Raise(reached.Get());
}

// Steps

void DynamicAgent::Step() {
  if (HasNextWaypoint()) steeringTarget = NextWaypoint();
  Delta3D = Type == CreatureAgentType::Player ? NextHeroStep() : NextStepAmongOthers();
  LocalPosition3D += Delta3D;
}

// The hero doesn't avoid anyone, so they simply follow their path, which has no walls in the way.
Vector3 DynamicAgent::NextHeroStep() {
  const float length = Speed * engine::Time::Delta();
  if (IsGliding()) return engine::MoveTowards({}, To3(transition->direction), length);
  if (transition) {
    transition.reset();
    Restart();  // the hero has glided off the path that was found at the door
  }
  const Vector3 next = engine::MoveTowards(LocalPosition3D, steeringTarget, std::min(length, DistanceToContact()));
  return next - LocalPosition3D;
}

// All other creatures avoid each other, and slide along walls if that drives them off their path.
Vector3 DynamicAgent::NextStepAmongOthers() {
  const float time = engine::Time::Delta();
  const Vector3 offset = steeringTarget - LocalPosition3D;
  const float speed = time > 0 ? std::min(Speed, engine::Length(offset) / time) : 0;  // doesn't overshoot
  const Vector2 desiredVelocity = engine::Normalized(To2(offset)) * speed;
  const float dodgingSpeed = std::max(Speed, fullSpeed);  // even while it is still accelerating
  velocity = nav.Steer(*this, {LocalPosition(), velocity, Radius}, desiredVelocity, dodgingSpeed,
                       IsMoving() ? movingHorizon : idleHorizon);
  return nav.Mesh().Slide(LocalPosition3D, LocalPosition3D + To3(velocity * time)) - LocalPosition3D;
}

// How far it can walk until it touches the creature that is its target. Unlimited if the target is a point, or still
// around a corner.
float DynamicAgent::DistanceToContact() const {
  const auto* other = dynamic_cast<const DynamicAgent*>(target.Get());
  const bool isLastStretch = nextWaypoint + 1 == waypoints.size();
  if (!other || !isLastStretch) return std::numeric_limits<float>::max();
  return std::max(0.0f, engine::Distance(LocalPosition3D, other->LocalPosition3D) - Radius - other->Radius);
}

void DynamicAgent::UpdateDirection() {
  constexpr float noticeable = 0.01f;
  const Vector2 offset = IsGliding() ? transition->direction : To2(steeringTarget) - LocalPosition();
  if (engine::Length(offset) > noticeable) direction = engine::Normalized(offset);
}

bool DynamicAgent::IsGliding() const {
  return transition && engine::Time::Now() <= transition->end;
}

}  // namespace creatures
