#pragma once
#include "game/world/payloads/ProjectileBody.h"
#include "game/world/payloads/SpawnedPayload.h"

namespace world {

// A payload that stays in the world and moves, such as an arrow, an aura or the trail of a dash. This class moves it.
// Its subclasses decide when it hits.
//
// - A homing payload follows its target, even through walls and doors. An aura does that, too: its target is the
//   creature that carries it.
// - Any other payload flies straight to where its target was at the launch, so it can miss. Walls don't stop it on the
//   way there.
// - Without a target, a payload flies straight on until it hits a wall or has flown far enough. This also happens after
//   a miss, or if the target dies or gets too far away.
class MovingPayload : public SpawnedPayload {
 public:
  // `direction` points at the target, or straight ahead if that is null.
  MovingPayload(std::shared_ptr<const combat::Strike> strike, engine::Vector2 origin, engine::Vector2 direction,
                combat::ITargetable* target);

  void Update();  // call it every frame

  const combat::Strike& Strike() const { return *strike; }
  void End() { isOver = true; }
  bool IsOver() const { return isOver; }  // then AttackPayloadManager deletes it

 protected:
  virtual void Step();  // moves it, or ends it if its flight is over or its sender dead
  // Called after each movement with a target. Subclasses can hit the target here, or forget it after a miss.
  virtual void HitOrForgetTarget() {}

  bool IsHoming() const { return Definition().movementType == combat::PayloadMovementType::FollowTarget; }
  combat::ITargetable* Target() const { return target.Get(); }
  void ForgetTarget() { target = nullptr; }
  engine::Vector2 FlightDirection() const { return direction; }
  const ProjectileBody& Body() const { return body; }

 private:
  bool IsTargetLost() const;
  void FollowTarget(float distance);
  void FlyStraight(float distance);
  bool IsFlightOver() const;

  bool isOver = false;
  engine::Ref<combat::ITargetable> target;
  engine::Vector2 direction;     // in which it flies straight
  float flownWithoutTarget = 0;  // distance
  ProjectileBody body;           // what players see of it
};

}  // namespace world
