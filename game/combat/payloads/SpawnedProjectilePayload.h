#pragma once
#include "game/combat/payloads/ProjectileBody.h"
#include "game/combat/payloads/SpawnedPayload.h"

namespace combat {

// A payload that stays in the world and moves. This class moves it; its subclasses decide when it hits. An arrow or a
// bolt is a SingleHitProjectilePayload, an aura or the trail of a dash a SpawnedContinuousPayload.
//
// There are two ways to get to a target:
// - A homing payload follows its target, even through doors. With a speed of 0, it is always where its target is. So an
//   aura stays with the creature that carries it.
// - Any other payload flies straight to where its target was at the launch, and can miss.
//
// If it misses or loses its target, it forgets it. Without a target, a payload flies straight on until it hits a wall
// or has flown far enough.
class SpawnedProjectilePayload : public SpawnedPayload {
 public:
  // `target` can be null.
  SpawnedProjectilePayload(std::shared_ptr<const combat::Strike> strike, engine::Vector2 origin,
                           engine::Vector2 direction, world::ITargetable* target);

  void Update();  // call it every frame

  const combat::Strike& Strike() const { return *strike; }
  void End() { isOver = true; }
  bool IsOver() const { return isOver; }  // then AttackPayloadManager deletes it

 protected:
  virtual void Step();          // moves it, or ends it if its flight is over or its sender dead
  virtual void OnApproach() {}  // called after each movement as long as it has a target

  bool IsHoming() const { return Definition().MovementType == PayloadMovementType::FollowTarget; }
  world::ITargetable* Target() const { return target.Get(); }
  void ForgetTarget() { target = nullptr; }  // call it after a miss
  engine::Vector2 FlightDirection() const { return direction; }
  const ProjectileBody& Body() const { return body; }

 private:
  bool HasLostTarget() const;
  void FollowThroughDoor();
  void FollowTarget(float step);
  void FlyStraight(float step);
  bool IsFlightOver() const;

  bool isOver = false;
  engine::Ref<world::ITargetable> target;
  engine::Vector2 direction;     // of the flight
  float flownWithoutTarget = 0;  // distance
  ProjectileBody body;
};

}  // namespace combat
