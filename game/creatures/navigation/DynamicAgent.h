#pragma once
#include <vector>

#include "engine/core/Event.h"
#include "game/creatures/navigation/Agent.h"

namespace creatures {

class NavData;

enum class CreatureAgentType { CommonMob, Zerg, Player };

// Walks across the navmesh for a creature, whose body follows it.
//
// The creature gives an order: to follow the shortest path to a target, or to walk straight to a point. A new order
// replaces the last one. Then the creature calls `Update` in every frame, and the agent walks on. While something else
// moves the creature, such as a leap or a push, it calls `FollowBody` instead of `Update`.
//
// The target of a path is a fixed point such as a door, or another creature. Creatures usually attack before they reach
// another one, and then stop the agent.
//
// On their way, agents avoid each other. Without an order, they stand still and only give way. The hero's agent is
// different: see HeroAgent.
class DynamicAgent : public Agent {
 public:
  static constexpr float waypointReachDistance = 0.4f;
  static constexpr float pathRestartInterval = 1.1f;  // seconds between path updates for a moving target

  DynamicAgent(NavData& nav, CreatureAgentType type, engine::Vector2 direction);
  bool IsStatic() const override { return false; }

  // Orders. `topSpeed` is how fast the creature can walk. It may still be accelerating.
  void MoveTo(Agent* target, float topSpeed);                 // no-op if it is already on the way there
  void MoveForwardTo(engine::Vector2 point, float topSpeed);  // until a wall stops it
  void Stop();
  bool IsMoving() const { return order != Order::None; }
  Agent* Target() const { return target.Get(); }  // of `MoveTo`

  // Every frame
  float Speed = 0;  // how fast the creature is now; set it before `Update`
  void Update();
  void FollowBody(engine::Vector2 point);
  engine::Vector3 Delta3D;  // the last step

  engine::Event<> OnWaypointReachedEvent;      // also for the last waypoint
  engine::Event<Agent*> OnTargetReachedEvent;  // null after `MoveForwardTo`

  void SearchPathAgain();  // to the target, from where it is now
  virtual void Reset();    // prepares it for another creature

  engine::Vector2 Direction() const { return direction; }
  bool HasNextWaypoint() const { return nextWaypoint < waypoints.size(); }
  engine::Vector3 NextWaypoint() const { return HasNextWaypoint() ? waypoints[nextWaypoint] : LocalPosition3D; }

  // Returns the point, or where a straight line to it leaves the navmesh.
  engine::Vector2 ClampPosition(engine::Vector2 point) const;

  const CreatureAgentType Type;
  float Radius = 0.4f;

 protected:
  virtual engine::Vector3 NextStep();
  virtual void UpdateDirection();
  engine::Vector3 NextPoint() const;
  bool IsNextWaypointTheLast() const { return nextWaypoint + 1 == waypoints.size(); }

  engine::Vector2 direction;  // in which it walks or, if it stands, has walked

 private:
  enum class Order { None, FollowPath, WalkStraight };

  void SearchPath();
  void FollowPath();
  void WalkStraight();
  void Step();
  bool ReachWaypoints();
  void ReachTarget();

  NavData& nav;

  Order order = Order::None;
  float topSpeed = 0;            // of the order
  engine::Vector3 straightGoal;  // of `MoveForwardTo`

  // The path of `MoveTo`
  engine::Ref<Agent> target;
  std::vector<engine::Vector3> waypoints;  // the last one is the target itself
  size_t nextWaypoint = 0;
  double searchTime = 0;

  engine::Vector2 velocity;  // of the last step
};

}  // namespace creatures
