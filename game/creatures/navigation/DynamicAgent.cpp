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

constexpr double glideLength = 0.3;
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

void DynamicAgent::MoveTo(Agent* newTarget, float newTopSpeed) {
  if (newTarget && newTarget == target.Get()) return;
  if (IsCreature(newTarget) && !newTarget->IsActive) LOG_ERROR("inactive target {}", newTarget->Name);
  Stop();
  if (!newTarget) return;
  target = newTarget;
  topSpeed = newTopSpeed;
  SearchPath();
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

void DynamicAgent::SearchPath() {
  order = Order::FollowPath;
  searchTime = engine::Time::Now();
  nav.Mesh().FindPath(LocalPosition3D, target->LocalPosition3D, waypoints);
  nextWaypoint = 0;
}

void DynamicAgent::SearchPathAgain() {
  if (target) SearchPath();
}

void DynamicAgent::GlideThroughDoor(Vector2 newDirection) {
  glide = {.direction = newDirection, .end = engine::Time::Now() + glideLength};
  direction = engine::Normalized(newDirection);
}

bool DynamicAgent::IsGliding() const {
  return glide && engine::Time::Now() <= glide->end;
}

void DynamicAgent::Reset() {
  Stop();
  Speed = 0;
  Delta3D = {};
  velocity = {};
  glide.reset();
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

  // Without an order, it gives way to others. This includes an agent that has just arrived.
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
  UpdateDirection();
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
  if (IsGliding()) return;
  constexpr float noticeable = 0.01f;
  const Vector2 offset = To2(NextPoint()) - LocalPosition();
  if (engine::Length(offset) > noticeable) direction = engine::Normalized(offset);
}

// Steps

void DynamicAgent::Step() {
  Delta3D = Type == CreatureAgentType::Player ? NextHeroStep() : NextStepAmongOthers();
  LocalPosition3D += Delta3D;
}

// The hero doesn't avoid anyone, so they simply follow their path, which has no walls in the way.
Vector3 DynamicAgent::NextHeroStep() {
  const float length = Speed * engine::Time::Delta();
  if (IsGliding()) return engine::MoveTowards({}, To3(glide->direction), length);
  if (glide) {
    glide.reset();
    SearchPathAgain();  // the hero has glided off the path that was found at the door
  }
  return engine::MoveTowards(LocalPosition3D, NextPoint(), std::min(length, DistanceToContact())) - LocalPosition3D;
}

// All other creatures avoid each other, and slide along walls if that drives them off their path.
Vector3 DynamicAgent::NextStepAmongOthers() {
  const float time = engine::Time::Delta();
  const Vector3 offset = NextPoint() - LocalPosition3D;
  const float speed = time > 0 ? std::min(Speed, engine::Length(offset) / time) : 0;  // doesn't overshoot
  const Vector2 desiredVelocity = engine::Normalized(To2(offset)) * speed;
  const float dodgingSpeed = std::max(Speed, topSpeed);  // even while it is still accelerating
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

}  // namespace creatures
