#pragma once
#include <vector>

#include "game/combat/payloads/SpawnedPayload.h"
#include "game/combat/payloads/SpreadingChain.h"

namespace presentation {
class ParticlesControl;
}

namespace combat {

// A payload that moves: an arrow, a bolt, an aura or the trail of a dash.
//
// It is launched at a target, and then either homes in on the target, even through doors, or flies straight to where
// the target was at the launch. An aura homes in on the creature that carries it, and stays with it. Once the payload
// has lost its target or flown past it, it flies straight on and soon ends.
//
// Subclasses decide when the payload hits, and whom.
class SpawnedProjectilePayload : public SpawnedPayload {
 public:
  SpawnedProjectilePayload(std::shared_ptr<const combat::Strike> strike, engine::Vector2 origin,
                           engine::Vector2 direction, world::ITargetable* target, SpreadingChain chain);
  ~SpawnedProjectilePayload() override;

  void Update();  // call it every frame
  Area::Targets Hit(Area::Targets targets) override;

  const combat::Strike& Strike() const { return *strike; }
  void End() { state = State::Over; }
  bool IsOver() const { return state == State::Over; }

 protected:
  virtual void Step();
  // Called when the payload has arrived at its target. Returns true if it ends there.
  virtual bool HitOnArrival() { return false; }
  world::ITargetable* Target() const { return target.Get(); }
  bool PassesAboveOrBelow() const;  // true if the visible projectile misses the target

 private:
  enum class State {
    Homing,    // follows its target, or stays with it
    Straight,  // flies to where its target was at the launch
    FlyingOn,  // has lost or passed its target
    Over       // AttackPayloadManager deletes it
  };

  // Flight
  void FollowThroughDoor();
  bool HasLostTarget() const;
  void Move();
  bool HasPassedTarget() const;
  engine::Vector2 ClosestPointToTarget() const;
  void FlyOn();
  bool IsFlightOver() const;

  // The visible projectile
  void ShowBody();
  void MoveBody();
  float BodyHeight(float lastHeight) const;
  float StraightFlightHeight(engine::Vector2 point) const;
  float AimHeight() const;

  bool MayHit(world::ITargetable& candidate) const;

  State state = State::Homing;
  engine::Ref<world::ITargetable> target;
  engine::Vector2 direction;     // of the flight
  engine::Vector2 flyingOnFrom;  // where it lost or passed its target

  engine::Ref<presentation::ParticlesControl> body;  // null if the payload is invisible
  float launchHeight = 0;
  float slope = 0;  // how much a straight flight rises per unit of distance

  std::vector<engine::Ref<world::ITargetable>> alreadyHit;  // by this payload
  SpreadingChain chain;
};

// An arrow or a bolt, which hits once, where it arrives.
class SingleHitProjectilePayload : public SpawnedProjectilePayload {
 public:
  using SpawnedProjectilePayload::SpawnedProjectilePayload;

 protected:
  bool HitOnArrival() override;
};

}  // namespace combat
