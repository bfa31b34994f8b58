#pragma once
#include <vector>

#include "engine/core/Event.h"
#include "game/creatures/navigation/Agent.h"

namespace creatures {

class NavData;

enum class CreatureAgentType { CommonMob, Zerg, Player };

// Walks across the navmesh for a creature, whose body follows it.
//
// The creature gives one of two orders. A new one replaces the last:
// - `MoveTo` a target: the agent follows the shortest path. Its waypoints are the corners on the way, and the target
//   itself. The target is a fixed point such as a door, or another creature. Creatures usually attack before they reach
//   another one, and then stop the agent.
// - `MoveStraightTo` a point: the agent walks in a straight line. Monsters on a detour get a new point in every frame.
//
// Then the creature calls `Update` in every frame, and the agent takes a step. On its way, it avoids other agents.
// Without an order, it stands still and only gives way. The hero's agent is different: see HeroAgent.
class DynamicAgent : public Agent {
 public:
  static constexpr float waypointReachDistance = 0.4f;
  static constexpr float pathRestartInterval = 1.1f;  // seconds between path updates for a moving target

  DynamicAgent(NavData& nav, CreatureAgentType type, engine::Vector2 direction);
  bool IsStatic() const override { return false; }

  // Orders. `topSpeed` is how fast the creature can walk.
  void MoveTo(Agent* target, float topSpeed);                  // no-op if it is already on the way there
  void MoveStraightTo(engine::Vector2 point, float topSpeed);  // or to the wall before that point
  void Stop();
  bool IsMoving() const { return order != Order::None; }
  Agent* Target() const { return target.Get(); }  // of `MoveTo`

  // Call one of these in every frame.
  void Update(float speed);                // the speed of the creature, which may still be accelerating
  void FollowBody(engine::Vector2 point);  // while something else moves the creature, such as a leap or a push
  engine::Vector3 Delta3D;                 // the last step

  engine::Event<> OnWaypointReachedEvent;      // at each corner of a path, and at its end
  engine::Event<Agent*> OnTargetReachedEvent;  // null after `MoveStraightTo`

  void SearchPath();     // from where it is now to the target of `MoveTo`; no-op without one
  virtual void Reset();  // prepares it for another creature

  engine::Vector2 Direction() const { return direction; }
  engine::Vector3 NextWaypoint() const { return HasNextWaypoint() ? waypoints[nextWaypoint] : LocalPosition3D; }

  // Returns the point, or where a straight line to it leaves the navmesh.
  engine::Vector2 ClampPosition(engine::Vector2 point) const;

  const CreatureAgentType Type;
  float Radius = 0.4f;

 protected:
  virtual engine::Vector3 NextStep(float speed);
  virtual void UpdateDirection();
  engine::Vector3 NextPoint() const;  // where its order leads it now; its own position if it has none
  bool IsNextWaypointTheLast() const { return nextWaypoint + 1 == waypoints.size(); }

  engine::Vector2 direction;  // in which it walks or, if it stands, has walked

 private:
  enum class Order { None, FollowPath, MoveStraight };

  void FollowPath(float speed);
  void MoveStraight(float speed);
  void Step(float speed);
  bool HasNextWaypoint() const { return nextWaypoint < waypoints.size(); }
  bool ReachWaypoints();
  void ReachTarget();

  NavData& nav;

  Order order = Order::None;
  float topSpeed = 0;            // of the order
  engine::Vector3 straightGoal;  // of `MoveStraightTo`

  // The path of `MoveTo`
  engine::Ref<Agent> target;
  std::vector<engine::Vector3> waypoints;
  size_t nextWaypoint = 0;
  double searchTime = 0;

  engine::Vector2 velocity;  // of the last step
};

}  // namespace creatures
