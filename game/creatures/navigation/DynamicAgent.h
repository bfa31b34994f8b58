#pragma once
#include <optional>
#include <vector>

#include "engine/core/Event.h"
#include "game/creatures/navigation/Agent.h"

namespace creatures {

class NavData;

enum class CreatureAgentType { CommonMob, Zerg, Player };

// Walks across the navmesh for a creature, whose body follows it.
//
// The creature gives an order: to follow the shortest path to a target, or to walk straight to a point. A new order
// replaces the last one. Then the creature calls `Update` in every frame, and each call takes one step. While something
// else moves the creature, such as a leap or a push, it calls `FollowBody` instead.
//
// Agents avoid each other. Only the hero's agent never gives way.
class DynamicAgent : public Agent {
 public:
  static constexpr float waypointReachDistance = 0.4f;
  static constexpr float pathRestartInterval = 1.1f;  // seconds between path updates for a moving target

  DynamicAgent(NavData& nav, CreatureAgentType type, engine::Vector2 direction);
  bool IsStatic() const override { return false; }

  // Orders. `topSpeed` is the speed that the creature will reach; it may still be accelerating.
  void MoveTo(Agent* target, float topSpeed);                 // no-op if it is already on the way there
  void MoveForwardTo(engine::Vector2 point, float topSpeed);  // until a wall stops it
  void Stop();

  // Carrying them out
  float Speed = 0;  // how fast the creature is now; set it before each update
  void Update();
  void FollowBody(engine::Vector2 point);
  engine::Vector3 Delta3D;  // the last step

  void SearchPathAgain();  // to the target, from where it is now
  // Only for the hero: for 0.3 s, glides in this direction and ignores its path.
  void GlideThroughDoor(engine::Vector2 direction);
  void Reset();  // prepares it for another creature

  bool IsMoving() const { return order != Order::None; }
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
  enum class Order { None, FollowPath, WalkStraight };
  struct Glide {
    engine::Vector2 direction;
    double end;
  };

  void SearchPath();
  void FollowPath();
  void WalkStraight();
  bool ReachWaypoints();
  void ReachTarget();
  engine::Vector3 NextPoint() const;
  void UpdateDirection();

  void Step();
  engine::Vector3 NextHeroStep();
  engine::Vector3 NextStepAmongOthers();
  float DistanceToContact() const;
  bool IsGliding() const;

  NavData& nav;

  Order order = Order::None;
  float topSpeed = 0;            // of the order
  engine::Vector3 straightGoal;  // of `MoveForwardTo`

  // The path of `MoveTo`
  engine::Ref<Agent> target;
  std::vector<engine::Vector3> waypoints;  // the last one is the target itself
  size_t nextWaypoint = 0;
  double searchTime = 0;

  engine::Vector2 direction, velocity;
  std::optional<Glide> glide;  // through a door; ends with the first step after its time is up
};

}  // namespace creatures
