#pragma once
#include <vector>

#include "engine/core/Event.h"
#include "game/creatures/navigation/Agent.h"

namespace creatures {

class NavData;

enum class AgentStateEnum { Idle, Moving, Forwarding };

enum class CreatureAgentType { CommonMob, Zerg, Player };  // the hero's gives way to nobody

// Walks for its creature, which then stands where its agent is: along the shortest way to a target, straight to a
// point, or gliding for a moment while a room is changed. It has at most one order; each new one drops the last.
class DynamicAgent : public Agent {
 public:
  static constexpr float waypointReachDistance = 0.4f;
  static constexpr float pathRestartInterval = 1.1f;  // a moving target's way is searched anew this often

  DynamicAgent(NavData& nav, CreatureAgentType type, engine::Vector2 direction);
  bool IsStatic() const override { return false; }

  // Orders
  void MoveTo(Agent* target, float speed);  // walking there already, it just goes on
  void MoveForwardTo(engine::Vector2 point, float speed);
  void Stop();
  void Restart();                                    // searches the way to its target again
  void Transition(engine::Vector2 direction);        // glides that way for .3 s
  void ServiceMovementSkill(engine::Vector2 point);  // a dash or leap has put the body there
  void Reset();                                      // forgets everything

  void Service();   // one step, each frame
  float Speed = 0;  // set before each step

  // Where it is going
  AgentStateEnum CurrentState() const { return state; }
  bool IsMoving() const { return state != AgentStateEnum::Idle; }
  Agent* Target() const { return target.Get(); }
  engine::Vector2 Direction() const { return direction; }
  bool HasNextWaypoint() const { return nextWaypoint < waypoints.size(); }
  engine::Vector3 NextWaypoint() const { return HasNextWaypoint() ? waypoints[nextWaypoint] : LocalPosition3D; }
  engine::Vector3 Delta3D;  // the last step

  // A point, or where the straight way there leaves the mesh.
  engine::Vector2 ClampPosition(engine::Vector2 point) const;

  engine::Event<> OnWaypointReachedEvent;
  engine::Event<Agent*> OnTargetReachedEvent;  // none after a straight way

  const CreatureAgentType Type;
  float Radius = 0.4f;

 private:
  void SearchPath();
  void ProcessMovement();
  void ProcessStraightMovement();
  void ReachWaypoints();
  void OnWaypointReached();
  void OnTargetReached();
  void SkipWaypointsBehind();
  void Step();
  engine::Vector3 NextStep();
  float RoomAhead() const;
  void UpdateDirection();
  bool InTransition() const;

  NavData& nav;

  AgentStateEnum state = AgentStateEnum::Idle;
  engine::Ref<Agent> target;
  std::vector<engine::Vector3> waypoints;
  size_t nextWaypoint = 0;
  engine::Vector3 steeredTo;
  float orderedSpeed = 0;
  double searchTime = 0;
  engine::Vector2 direction, velocity;

  engine::Vector2 transitionDirection;
  double transitionEnd = 0;
  bool inTransition = false;
};

}  // namespace creatures
