#pragma once
#include "game/combat/payloads/ProjectileBody.h"
#include "game/combat/payloads/SpawnedPayload.h"

namespace combat {

// A payload that stays in the world and moves. This class moves it; its subclasses decide when it hits. An arrow or a
// bolt is a SingleHitProjectilePayload, an aura or the trail of a dash a SpawnedContinuousPayload.
//
// | Payload          | How it moves                                                         |
// |------------------|----------------------------------------------------------------------|
// | homing           | follows its target, even through doors                               |
// | not homing       | flies straight to where its target was at the launch, so it can miss |
// | without a target | flies straight on until it hits a wall or has flown far enough       |
//
// A payload loses its target when it misses, or when the target dies or gets too far away. Until then, walls don't stop
// it.
//
// An aura is homing, so it stays with the creature that carries it. If the speed of a homing payload is 0, it doesn't
// fly, but is always exactly where its target is.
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
  bool IsFollowing() const { return target && IsHoming(); }
  bool IsTargetLost() const;
  void FollowTarget(float step);
  void FlyStraight(float step);
  bool IsFlightOver() const;

  bool isOver = false;
  engine::Ref<world::ITargetable> target;
  engine::Vector2 direction;     // of the flight; a homing payload only needs it if it loses its target
  float flownWithoutTarget = 0;  // distance
  ProjectileBody body;
};

}  // namespace combat
