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
    : Agent({}), type(type), direction(direction), nav(nav) {}

// Orders

void DynamicAgent::MoveTo(Agent* newTarget, float newTopSpeed) {
  if (newTarget && newTarget == target.Get()) return;
  if (IsCreature(newTarget) && !newTarget->isActive) LOG_ERROR("inactive target {}", newTarget->name);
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
  nav.Mesh().FindPath(localPosition3D, target->localPosition3D, waypoints);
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
}

void DynamicAgent::Reset() {
  Stop();
  delta3D = {};
  velocity = {};
}

Vector2 DynamicAgent::ClampPosition(Vector2 point) const {
  const auto exit = nav.Mesh().Raycast(localPosition3D, To3(point));
  return exit ? To2(*exit) : point;
}

// Carrying out the order

void DynamicAgent::Update(float speed) {
  if (order == Order::FollowPath)
    FollowPath(speed);
  else if (order == Order::MoveStraight)
    MoveStraight(speed);

  // Without an order, it only gives way to others. This includes the frame in which it arrives: otherwise, `delta3D`
  // would still be the step that took it there, and other agents would expect it to walk on.
  if (order == Order::None) StepTowards(localPosition3D, speed);
}

// Without a path, the agent stands still. If its target is a creature, it soon searches again.
void DynamicAgent::FollowPath(float speed) {
  // The last waypoint is the target itself, and moves with it.
  if (IsCreature(target.Get()) && !waypoints.empty()) waypoints.back() = target->localPosition3D;

  StepTowards(NextWaypoint(), speed);
  ReachWaypoints();
  TurnTo(NextWaypoint());

  // The target may have gone somewhere else, so that another path is shorter by now.
  constexpr float searchInterval = 1.1f;  // seconds
  const bool isPathOutdated = engine::Time::Now() - searchTime > searchInterval;
  if (IsCreature(target.Get()) && isPathOutdated) SearchPath();
}

void DynamicAgent::MoveStraight(float speed) {
  TurnTo(straightGoal);
  StepTowards(straightGoal, speed);
  if (IsAt(straightGoal)) Arrive();
}

void DynamicAgent::FollowBody(Vector2 position) {
  delta3D = To3(position) - localPosition3D;
  localPosition3D = To3(position);

  // The direction only changes if this has taken the agent to a waypoint.
  if (!IsAtNextWaypoint()) return;
  ReachWaypoints();
  TurnTo(NextWaypoint());
}

bool DynamicAgent::IsAt(Vector3 point) const {
  constexpr float tolerance = 0.4f;
  return engine::Distance(localPosition3D, point) < tolerance;
}

bool DynamicAgent::IsAtNextWaypoint() const {
  return !waypoints.empty() && IsAt(waypoints.front());
}

// A single step can reach several waypoints that are close together. After the last one, a listener may give another
// order. Then the loop goes on with the new path.
void DynamicAgent::ReachWaypoints() {
  while (IsAtNextWaypoint()) {
    waypoints.erase(waypoints.begin());
    onWaypointReachedEvent.Raise();
    if (waypoints.empty()) Arrive();
  }
}

void DynamicAgent::Arrive() {
  const engine::Ref<Agent> reached = target;
  Stop();
  onTargetReachedEvent.Raise(reached.Get());  // a listener may give the next order
}

void DynamicAgent::TurnTo(Vector3 point) {
  constexpr float noticeable = 0.01f;
  const Vector2 offset = To2(point) - LocalPosition();
  if (engine::Length(offset) > noticeable) direction = engine::Normalized(offset);
}

void DynamicAgent::StepTowards(Vector3 point, float speed) {
  delta3D = NextStep(point, speed);
  localPosition3D += delta3D;
}

// Leads straight along the offset. Slower than `speed` if the agent would otherwise overshoot in this frame.
static Vector2 DirectVelocity(Vector3 offset, float speed) {
  const float time = engine::Time::Delta();
  const float limit = time > 0 ? engine::Length(offset) / time : 0;
  return engine::Normalized(To2(offset)) * std::min(speed, limit);
}

// Avoids others on the way to the point, and slides along walls if that drives it off its path.
Vector3 DynamicAgent::NextStep(Vector3 point, float speed) {
  const engine::Walker self{.position = LocalPosition(), .velocity = velocity, .radius = radius};
  const Vector2 desired = DirectVelocity(point - localPosition3D, speed);
  // While the creature accelerates, it can already dodge at its top speed.
  const float limit = std::max(speed, topSpeed);
  // Seconds to look ahead for collisions. An agent that stands still only avoids imminent ones.
  const float horizon = IsMoving() ? 0.5f : 0.3f;
  velocity = nav.Steer(*this, self, desired, limit, horizon);
  const Vector3 end = localPosition3D + To3(velocity * engine::Time::Delta());
  return nav.Mesh().Slide(localPosition3D, end) - localPosition3D;
}

}  // namespace creatures
