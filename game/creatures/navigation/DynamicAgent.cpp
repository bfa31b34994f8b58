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

}  // namespace

DynamicAgent::DynamicAgent(NavData& nav, CreatureAgentType type, Vector2 direction)
    : Agent({}), Type(type), nav(nav), direction(direction) {}

// Orders

void DynamicAgent::Stop() {
  waypoints.clear();
  nextWaypoint = 0;
  target = nullptr;
  state = AgentStateEnum::Idle;
  orderedSpeed = 0;
  steeringTarget = LocalPosition3D;
}

void DynamicAgent::Reset() {
  Stop();
  Speed = 0;
  Delta3D = {};
  velocity = {};
  inTransition = false;
}

void DynamicAgent::MoveTo(Agent* newTarget, float speed) {
  if (newTarget && newTarget == target.Get()) return;
  if (newTarget && !newTarget->IsStatic() && !newTarget->IsActive) LOG_ERROR("inactive target {}", newTarget->Name);
  Stop();
  if (!newTarget) return;
  target = newTarget;
  orderedSpeed = speed;
  SearchPath();
}

void DynamicAgent::Restart() {
  if (target) SearchPath();
}

void DynamicAgent::SearchPath() {
  state = AgentStateEnum::Moving;
  searchTime = engine::Time::Now();
  nextWaypoint = 0;
  nav.Mesh().FindPath(LocalPosition3D, target->LocalPosition3D, waypoints);
  steeringTarget = NextWaypoint();
}

void DynamicAgent::MoveForwardTo(Vector2 point, float speed) {
  Stop();
  state = AgentStateEnum::Forwarding;
  orderedSpeed = speed;
  steeringTarget = To3(ClampPosition(point));
}

void DynamicAgent::Transition(Vector2 newDirection) {
  transitionDirection = newDirection;
  transitionEnd = engine::Time::Now() + transitionLength;
  inTransition = true;
}

void DynamicAgent::ServiceMovementSkill(Vector2 point) {
  Delta3D = To3(point) - LocalPosition3D;
  LocalPosition3D = steeringTarget = To3(point);
  ReachWaypoints();
  UpdateDirection();
}

Vector2 DynamicAgent::ClampPosition(Vector2 point) const {
  const auto exit = nav.Mesh().Raycast(LocalPosition3D, To3(point));
  return exit ? To2(*exit) : point;
}

// Steps

void DynamicAgent::Service() {
  // No `else`: an agent that arrives also takes its first idle step in this frame.
  if (state == AgentStateEnum::Moving) ProcessMovement();
  if (state == AgentStateEnum::Forwarding) ProcessStraightMovement();
  if (state != AgentStateEnum::Idle) return;
  orderedSpeed = 0;
  steeringTarget = LocalPosition3D;
  UpdateDirection();
  Step();
}

void DynamicAgent::ProcessMovement() {
  if (target && !target->IsStatic() && !waypoints.empty()) waypoints.back() = target->LocalPosition3D;
  Step();
  ReachWaypoints();
  UpdateDirection();

  const bool isPathOutdated = engine::Time::Now() - searchTime > pathRestartInterval;
  if (state == AgentStateEnum::Moving && isPathOutdated && target && !target->IsStatic()) SearchPath();
}

void DynamicAgent::ProcessStraightMovement() {
  UpdateDirection();
  Step();
  if (engine::Distance(LocalPosition3D, steeringTarget) < waypointReachDistance) OnTargetReached();
}

void DynamicAgent::ReachWaypoints() {
  while (HasNextWaypoint() && engine::Distance(LocalPosition3D, NextWaypoint()) < waypointReachDistance) {
    OnWaypointReached();
  }
}

void DynamicAgent::OnWaypointReached() {
  OnWaypointReachedEvent.Raise();
  if (nextWaypoint + 1 >= waypoints.size()) return OnTargetReached();
  ++nextWaypoint;
  steeringTarget = NextWaypoint();
}

void DynamicAgent::OnTargetReached() {
  const engine::Ref<Agent> reached = target;
  Stop();
  OnTargetReachedEvent.Raise(reached.Get());
}

void DynamicAgent::Step() {
  Delta3D = NextStep();
  LocalPosition3D += Delta3D;
}

bool DynamicAgent::InTransition() const {
  return inTransition && engine::Time::Now() <= transitionEnd;
}

Vector3 DynamicAgent::NextStep() {
  const float time = engine::Time::Delta();
  if (HasNextWaypoint()) steeringTarget = NextWaypoint();

  if (Type == CreatureAgentType::Player) {
    if (InTransition()) return engine::MoveTowards({}, To3(transitionDirection), Speed * time);
    if (inTransition) {
      inTransition = false;
      Restart();  // the hero has glided off the path that was found at the door
    }
    return engine::MoveTowards(LocalPosition3D, steeringTarget, std::min(Speed * time, FreeDistance())) -
           LocalPosition3D;
  }

  // A creature that is still accelerating may already dodge others at its full `orderedSpeed`.
  const Vector3 offset = steeringTarget - LocalPosition3D;
  const float topSpeed = std::max(Speed, orderedSpeed);
  const float desiredSpeed = time > 0 ? std::min(Speed, engine::Length(offset) / time) : 0;
  const Vector2 desiredVelocity = engine::Normalized(To2(offset)) * desiredSpeed;
  velocity = nav.Steer(*this, {LocalPosition(), velocity, Radius}, desiredVelocity, topSpeed,
                       IsMoving() ? movingHorizon : idleHorizon);
  return nav.Mesh().Slide(LocalPosition3D, LocalPosition3D + To3(velocity * time)) - LocalPosition3D;
}

// Distance until it touches the creature that it is walking to.
float DynamicAgent::FreeDistance() const {
  const auto* other = dynamic_cast<const DynamicAgent*>(target.Get());
  const bool isLastStretch = nextWaypoint + 1 == waypoints.size();
  if (!other || !isLastStretch) return std::numeric_limits<float>::max();
  return std::max(0.0f, engine::Distance(LocalPosition3D, other->LocalPosition3D) - Radius - other->Radius);
}

void DynamicAgent::UpdateDirection() {
  constexpr float noticeable = 0.01f;
  const Vector2 offset = InTransition() ? transitionDirection : To2(steeringTarget) - LocalPosition();
  if (engine::Length(offset) > noticeable) direction = engine::Normalized(offset);
}

}  // namespace creatures
