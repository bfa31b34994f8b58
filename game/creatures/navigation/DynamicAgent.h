#pragma once
#include <vector>

#include "engine/core/Event.h"
#include "game/creatures/navigation/Agent.h"

namespace creatures {

class NavData;

enum class CreatureAgentType { CommonMob, Zerg, Hero };

// Represents a creature on the navmesh, and finds its way. In every frame, the creature calls one of two functions:
// - `Update`, while it walks: the agent takes a step, and then the creature's body follows the agent.
// - `FollowBody`, while something else moves the body, such as a leap or a push: the agent follows the body.
//
// To walk, the creature gives one of two orders. A new one replaces the last:
// - `MoveTo` a target: the agent follows the shortest path. Its waypoints are the corners on the way, and the target
//   itself. The target is a fixed point such as a door, or another creature. Creatures usually attack before they reach
//   another one, and then stop the agent.
// - `MoveStraightTo` a point: the agent walks in a straight line. Monsters on a detour get a new point in every frame.
//
// On its way, the agent avoids other agents. Without an order, it stands still and only gives way. The hero's agent is
// different: see HeroAgent.
class DynamicAgent : public Agent {
 public:
  DynamicAgent(NavData& nav, CreatureAgentType type, engine::Vector2 direction);
  bool IsStatic() const override { return false; }

  // Orders. `topSpeed` is how fast the creature can walk.
  // If the agent is already on its way to this target, nothing changes, not even the speed. Null stops it.
  void MoveTo(Agent* target, float topSpeed);
  void MoveStraightTo(engine::Vector2 point, float topSpeed);  // or to the wall before that point
  void Stop();
  bool IsMoving() const { return order != Order::None; }

  // Call one of these in every frame.
  void Update(float speed);                   // how fast the creature walks now. It may still be accelerating
  void FollowBody(engine::Vector2 position);  // of the body, in the room's frame

  engine::Vector3 delta3D;  // the last step. Other agents expect this one to go on like that, and avoid it

  engine::Event<> onWaypointReachedEvent;      // at each corner of a path, and at its end
  engine::Event<Agent*> onTargetReachedEvent;  // null after `MoveStraightTo`

  // The path of `MoveTo`
  Agent* Target() const { return target.Get(); }  // null without such an order
  void SearchPath();                              // again, from where the agent is now; no-op without a target
  // The agent's own position if there is none.
  engine::Vector3 NextWaypoint() const { return waypoints.empty() ? localPosition3D : waypoints.front(); }

  engine::Vector2 Direction() const { return direction; }
  virtual void Reset();  // prepares it for another creature

  // Returns the point, or where a straight line to it leaves the navmesh.
  engine::Vector2 ClampPosition(engine::Vector2 point) const;

  const CreatureAgentType type;
  float radius = 0.4f;

 protected:
  virtual engine::Vector3 NextStep(engine::Vector3 point, float speed);  // towards the point
  virtual void TurnTo(engine::Vector3 point);
  bool IsNextWaypointTheLast() const { return waypoints.size() == 1; }

  engine::Vector2 direction;  // in which it walks or, if it stands, has walked

 private:
  enum class Order { None, FollowPath, MoveStraight };

  void FollowPath(float speed);
  void MoveStraight(float speed);
  void StepTowards(engine::Vector3 point, float speed);
  bool IsAt(engine::Vector3 point) const;
  bool IsAtNextWaypoint() const;
  void ReachWaypoints();
  void Arrive();

  NavData& nav;

  Order order = Order::None;
  float topSpeed = 0;            // given with the order
  engine::Vector3 straightGoal;  // of `MoveStraightTo`

  // The path of `MoveTo`
  engine::Ref<Agent> target;
  std::vector<engine::Vector3> waypoints;  // those still ahead; empty if there is no path
  double searchTime = 0;

  engine::Vector2 velocity;  // of the last step
};

}  // namespace creatures
