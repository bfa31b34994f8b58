#pragma once
#include <vector>

#include "engine/core/Event.h"
#include "game/creatures/navigation/Agent.h"

namespace creatures {

class NavData;

enum class AgentStateEnum { Idle, Moving, Forwarding };

enum class CreatureAgentType { CommonMob, Zerg, Player };  // the hero's agent never gives way

// Walks for its creature, which takes over the agent's position. It can follow the shortest path to a target, walk
// straight to a point, or glide for a moment while the hero changes rooms. Each new order replaces the last one.
class DynamicAgent : public Agent {
 public:
  static constexpr float waypointReachDistance = 0.4f;
  static constexpr float pathRestartInterval = 1.1f;  // seconds between path updates for a moving target

  DynamicAgent(NavData& nav, CreatureAgentType type, engine::Vector2 direction);
  bool IsStatic() const override { return false; }

  // Orders
  void MoveTo(Agent* target, float speed);  // no-op if already on the way there
  void MoveForwardTo(engine::Vector2 point, float speed);
  void Stop();
  void Restart();                                    // updates the path to its target
  void Transition(engine::Vector2 direction);        // glides in this direction for 0.3 s
  void ServiceMovementSkill(engine::Vector2 point);  // the body was moved there, for example by a leap
  void Reset();                                      // also drops speed and transition

  void Service();   // call every frame; moves the agent
  float Speed = 0;  // the creature's current speed; set before each step

  // State
  AgentStateEnum CurrentState() const { return state; }
  bool IsMoving() const { return state != AgentStateEnum::Idle; }
  Agent* Target() const { return target.Get(); }
  engine::Vector2 Direction() const { return direction; }
  bool HasNextWaypoint() const { return nextWaypoint < waypoints.size(); }
  engine::Vector3 NextWaypoint() const { return HasNextWaypoint() ? waypoints[nextWaypoint] : LocalPosition3D; }
  engine::Vector3 Delta3D;  // the last step

  // Returns the point, or where a straight line to it leaves the navmesh.
  engine::Vector2 ClampPosition(engine::Vector2 point) const;

  engine::Event<> OnWaypointReachedEvent;
  engine::Event<Agent*> OnTargetReachedEvent;  // null after `MoveForwardTo`

  const CreatureAgentType Type;
  float Radius = 0.4f;

 private:
  void SearchPath();
  void ProcessMovement();
  void ProcessStraightMovement();
  void ReachWaypoints();
  void OnWaypointReached();
  void OnTargetReached();
  void Step();
  engine::Vector3 NextStep();
  float FreeDistance() const;
  void UpdateDirection();
  bool InTransition() const;

  NavData& nav;

  AgentStateEnum state = AgentStateEnum::Idle;
  engine::Ref<Agent> target;
  std::vector<engine::Vector3> waypoints;
  size_t nextWaypoint = 0;
  engine::Vector3 steeringTarget;
  float orderedSpeed = 0;
  double searchTime = 0;
  engine::Vector2 direction, velocity;

  engine::Vector2 transitionDirection;
  double transitionEnd = 0;
  bool inTransition = false;
};

}  // namespace creatures
