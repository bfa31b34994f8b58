#include "game/creatures/navigation/DynamicAgent.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "game/creatures/navigation/NavData.h"
#include "game/foundation/Log.h"
#include "game/foundation/geometry/Ground.h"

namespace creatures {

using engine::Vector2;
using engine::Vector3;
using foundation::To2;
using foundation::To3;

// The target may be the agent of a creature, which moves, or a point such as a door.
static bool IsCreature(const Agent* target) {
  return target && !target->IsStatic();
}

DynamicAgent::DynamicAgent(NavData& nav, CreatureAgentType type, Vector2 direction)
    : Agent({}), Type(type), direction(direction), nav(nav) {}

// Orders

void DynamicAgent::MoveTo(Agent* newTarget, float newTopSpeed) {
  if (newTarget && newTarget == target.Get()) return;
  if (IsCreature(newTarget) && !newTarget->IsActive) LOG_ERROR("inactive target {}", newTarget->Name);
  Stop();
  if (!newTarget) return;
  target = newTarget;
  topSpeed = newTopSpeed;
  SearchPath();
}

void DynamicAgent::SearchPath() {
  order = Order::FollowPath;
  searchTime = engine::Time::Now();
  nav.Mesh().FindPath(LocalPosition3D, target->LocalPosition3D, waypoints);
  nextWaypoint = 0;
}

void DynamicAgent::SearchPathAgain() {
  if (target) SearchPath();
}

void DynamicAgent::MoveForwardTo(Vector2 point, float newTopSpeed) {
  Stop();
  order = Order::WalkStraight;
  topSpeed = newTopSpeed;
  straightGoal = To3(ClampPosition(point));
}

void DynamicAgent::Stop() {
  order = Order::None;
  topSpeed = 0;
  target = nullptr;
  waypoints.clear();
  nextWaypoint = 0;
}

void DynamicAgent::Reset() {
  Stop();
  Speed = 0;
  Delta3D = {};
  velocity = {};
}

Vector2 DynamicAgent::ClampPosition(Vector2 point) const {
  const auto exit = nav.Mesh().Raycast(LocalPosition3D, To3(point));
  return exit ? To2(*exit) : point;
}

// Carrying out the order

void DynamicAgent::Update() {
  if (order == Order::FollowPath)
    FollowPath();
  else if (order == Order::WalkStraight)
    WalkStraight();

  // Without an order, a step only gives way to others. If the agent has just arrived, it starts to do so in the same
  // frame. So it takes two steps in this frame.
  if (order == Order::None) Step();
}

void DynamicAgent::FollowPath() {
  if (IsCreature(target.Get()) && !waypoints.empty()) waypoints.back() = target->LocalPosition3D;
  Step();
  ReachWaypoints();
  UpdateDirection();  // after the step, because the path can turn at a waypoint

  // The target may have gone somewhere else, so that another path is shorter by now.
  const bool isPathOutdated = engine::Time::Now() - searchTime > pathRestartInterval;
  if (order == Order::FollowPath && IsCreature(target.Get()) && isPathOutdated) SearchPath();
}

void DynamicAgent::WalkStraight() {
  UpdateDirection();  // before the step, because monsters on a detour get a new point in every frame
  Step();
  if (engine::Distance(LocalPosition3D, straightGoal) < waypointReachDistance) ReachTarget();
}

void DynamicAgent::FollowBody(Vector2 point) {
  Delta3D = To3(point) - LocalPosition3D;
  LocalPosition3D = To3(point);
  if (ReachWaypoints()) UpdateDirection();
}

// Returns true if it has reached at least one waypoint. When it reaches the target, a listener may give the next order.
// Then this goes on with the new path.
bool DynamicAgent::ReachWaypoints() {
  bool hasReachedAny = false;
  while (HasNextWaypoint() && engine::Distance(LocalPosition3D, NextWaypoint()) < waypointReachDistance) {
    hasReachedAny = true;
    OnWaypointReachedEvent.Raise();
    ++nextWaypoint;
    if (!HasNextWaypoint()) ReachTarget();
  }
  return hasReachedAny;
}

void DynamicAgent::ReachTarget() {
  const engine::Ref<Agent> reached = target;
  Stop();
  OnTargetReachedEvent.Raise(reached.Get());
}

// Where it is going right now. Its own position if it stands still.
Vector3 DynamicAgent::NextPoint() const {
  return order == Order::WalkStraight ? straightGoal : NextWaypoint();
}

void DynamicAgent::UpdateDirection() {
  constexpr float noticeable = 0.01f;
  const Vector2 offset = To2(NextPoint()) - LocalPosition();
  if (engine::Length(offset) > noticeable) direction = engine::Normalized(offset);
}

void DynamicAgent::Step() {
  Delta3D = NextStep();
  LocalPosition3D += Delta3D;
}

// Goes towards the next point, avoids others on the way, and slides along walls if that drives it off its path.
Vector3 DynamicAgent::NextStep() {
  const float time = engine::Time::Delta();
  const Vector3 offset = NextPoint() - LocalPosition3D;
  const float speed = time > 0 ? std::min(Speed, engine::Length(offset) / time) : 0;  // doesn't overshoot
  const Vector2 desiredVelocity = engine::Normalized(To2(offset)) * speed;

  // Seconds to look ahead for collisions. An agent that stands still only avoids imminent ones.
  const float horizon = IsMoving() ? 0.5f : 0.3f;
  const float dodgingSpeed = std::max(Speed, topSpeed);  // to dodge, it needn't accelerate first
  velocity = nav.Steer(*this, {LocalPosition(), velocity, Radius}, desiredVelocity, dodgingSpeed, horizon);
  return nav.Mesh().Slide(LocalPosition3D, LocalPosition3D + To3(velocity * time)) - LocalPosition3D;
}

}  // namespace creatures
