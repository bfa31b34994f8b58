#pragma once
#include <optional>
#include <vector>

#include "engine/core/Event.h"
#include "game/creatures/navigation/Agent.h"

namespace creatures {

class NavData;

enum class AgentStateEnum {
  Idle,       // stands still, but gives way to others
  Moving,     // follows the path to a target
  Forwarding  // walks straight to a point
};

enum class CreatureAgentType { CommonMob, Zerg, Player };

// Walks across the navmesh for a creature, whose body follows it.
//
// The creature gives an order, such as `MoveTo`, and then calls `Update` in every frame. Each call takes one step. An
// agent has only one order at a time; a new one replaces it. Agents avoid each other, but the hero's agent never gives
// way.
class DynamicAgent : public Agent {
 public:
  static constexpr float waypointReachDistance = 0.4f;
  static constexpr float pathRestartInterval = 1.1f;  // seconds between path updates for a moving target

  DynamicAgent(NavData& nav, CreatureAgentType type, engine::Vector2 direction);
  bool IsStatic() const override { return false; }

  // Orders. `speed` is the speed that the creature will reach; it may still be accelerating.
  void MoveTo(Agent* target, float speed);  // on the shortest path; no-op if it is already on the way there
  void MoveForwardTo(engine::Vector2 point, float speed);  // in a straight line, until a wall stops it
  void Stop();

  float Speed = 0;          // how fast the creature is now; set it before each update
  void Update();            // takes a step
  engine::Vector3 Delta3D;  // the last step

  void FollowBody(engine::Vector2 point);  // call it instead if an attack or a hit has moved the creature to this point
  void SearchPathAgain();                  // to the target of `MoveTo`
  // Only for the hero: for 0.3 s, glides in this direction and ignores its path.
  void GlideThroughDoor(engine::Vector2 direction);
  void Reset();  // prepares it for another creature

  // State
  AgentStateEnum CurrentState() const { return state; }
  bool IsMoving() const { return state != AgentStateEnum::Idle; }
  Agent* Target() const { return target.Get(); }  // of `MoveTo`
  engine::Vector2 Direction() const { return direction; }
  bool HasNextWaypoint() const { return nextWaypoint < waypoints.size(); }
  engine::Vector3 NextWaypoint() const { return HasNextWaypoint() ? waypoints[nextWaypoint] : LocalPosition3D; }

  // Returns the point, or where a straight line to it leaves the navmesh.
  engine::Vector2 ClampPosition(engine::Vector2 point) const;

  engine::Event<> OnWaypointReachedEvent;      // also for the last waypoint
  engine::Event<Agent*> OnTargetReachedEvent;  // null after `MoveForwardTo`

  const CreatureAgentType Type;
  float Radius = 0.4f;

 private:
  struct Glide {
    engine::Vector2 direction;
    double end;
  };

  void SearchPath();
  void FollowPath();
  bool ReachWaypoints();
  void WalkStraight();
  void ReachTarget();
  engine::Vector3 NextPoint() const;
  void UpdateDirection();

  void Step();
  engine::Vector3 NextHeroStep();
  engine::Vector3 NextStepAmongOthers();
  float DistanceToContact() const;
  bool IsGliding() const;

  NavData& nav;

  // The current order
  AgentStateEnum state = AgentStateEnum::Idle;
  float orderedSpeed = 0;        // what `Speed` will be when the creature has accelerated
  engine::Vector3 straightGoal;  // of `MoveForwardTo`
  engine::Ref<Agent> target;     // of `MoveTo`

  // The path to the target
  std::vector<engine::Vector3> waypoints;  // the last one is the target itself
  size_t nextWaypoint = 0;
  double searchTime = 0;

  engine::Vector2 direction, velocity;
  std::optional<Glide> glide;  // through a door; ends with the first step after its time is up
};

}  // namespace creatures
