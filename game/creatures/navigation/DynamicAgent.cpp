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
  order = Order::FollowPath;
  target = newTarget;
  topSpeed = newTopSpeed;
  SearchPath();
}

void DynamicAgent::SearchPath() {
  if (!target) return;
  searchTime = engine::Time::Now();
  nav.Mesh().FindPath(LocalPosition3D, target->LocalPosition3D, waypoints);
  nextWaypoint = 0;
}

void DynamicAgent::MoveStraightTo(Vector2 point, float newTopSpeed) {
  Stop();
  order = Order::MoveStraight;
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
  Delta3D = {};
  velocity = {};
}

Vector2 DynamicAgent::ClampPosition(Vector2 point) const {
  const auto exit = nav.Mesh().Raycast(LocalPosition3D, To3(point));
  return exit ? To2(*exit) : point;
}

// Carrying out the order

void DynamicAgent::Update(float speed) {
  if (order == Order::FollowPath)
    FollowPath(speed);
  else if (order == Order::MoveStraight)
    MoveStraight(speed);

  // Without an order, it only gives way to others. Arriving ends the order, so it then takes this step as well.
  if (order == Order::None) Step(speed);
}

void DynamicAgent::FollowPath(float speed) {
  // The last waypoint is the target itself, and moves with it.
  if (IsCreature(target.Get()) && !waypoints.empty()) waypoints.back() = target->LocalPosition3D;
  Step(speed);
  ReachWaypoints();
  UpdateDirection();  // after the step, because the path may turn at a waypoint

  // The target may have gone somewhere else, so that another path is shorter by now.
  const bool isPathOutdated = engine::Time::Now() - searchTime > pathRestartInterval;
  if (IsCreature(target.Get()) && isPathOutdated) SearchPath();
}

void DynamicAgent::MoveStraight(float speed) {
  UpdateDirection();  // before the step, because arriving ends the order
  Step(speed);
  if (engine::Distance(LocalPosition3D, straightGoal) < waypointReachDistance) ReachTarget();
}

void DynamicAgent::FollowBody(Vector2 point) {
  Delta3D = To3(point) - LocalPosition3D;
  LocalPosition3D = To3(point);
  if (ReachWaypoints()) UpdateDirection();
}

// Returns true if it has reached at least one waypoint.
bool DynamicAgent::ReachWaypoints() {
  bool hasReachedAny = false;
  while (HasNextWaypoint() && engine::Distance(LocalPosition3D, NextWaypoint()) < waypointReachDistance) {
    hasReachedAny = true;
    OnWaypointReachedEvent.Raise();
    ++nextWaypoint;
    // This ends the loop, unless a listener sends the agent on: then the new path may begin with a waypoint close by.
    if (!HasNextWaypoint()) ReachTarget();
  }
  return hasReachedAny;
}

void DynamicAgent::ReachTarget() {
  const engine::Ref<Agent> reached = target;
  Stop();
  OnTargetReachedEvent.Raise(reached.Get());
}

Vector3 DynamicAgent::NextPoint() const {
  return order == Order::MoveStraight ? straightGoal : NextWaypoint();
}

void DynamicAgent::UpdateDirection() {
  constexpr float noticeable = 0.01f;
  const Vector2 offset = To2(NextPoint()) - LocalPosition();
  if (engine::Length(offset) > noticeable) direction = engine::Normalized(offset);
}

void DynamicAgent::Step(float speed) {
  Delta3D = NextStep(speed);
  LocalPosition3D += Delta3D;
}

// Goes towards the next point, avoids others on the way, and slides along walls if that drives it off its path.
Vector3 DynamicAgent::NextStep(float speed) {
  const float time = engine::Time::Delta();
  const Vector3 offset = NextPoint() - LocalPosition3D;
  const float desiredSpeed = time > 0 ? std::min(speed, engine::Length(offset) / time) : 0;  // doesn't overshoot
  const Vector2 desiredVelocity = engine::Normalized(To2(offset)) * desiredSpeed;

  // Seconds to look ahead for collisions. An agent that stands still only avoids imminent ones.
  const float horizon = IsMoving() ? 0.5f : 0.3f;
  const float dodgingSpeed = std::max(speed, topSpeed);  // to dodge, it needn't accelerate first
  velocity = nav.Steer(*this, {LocalPosition(), velocity, Radius}, desiredVelocity, dodgingSpeed, horizon);
  return nav.Mesh().Slide(LocalPosition3D, LocalPosition3D + To3(velocity * time)) - LocalPosition3D;
}

}  // namespace creatures
