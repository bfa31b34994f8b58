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
// It is launched at a target. Most payloads are homing: they follow their target, even through doors. For an aura or a
// trail, the target is the creature that carries it. The arrows of basic attacks fly straight to where their target was
// at the launch, and can miss.
//
// A payload that has missed or lost its target flies on for a while.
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
  virtual void OnTargetReached() {}  // called in every frame in which it is there
  void FlyOn();
  world::ITargetable* Target() const { return target.Get(); }

  engine::Vector2 ClosestPointToTarget() const;  // of the line on which it flies
  bool PassesAboveOrBelowTarget() const;         // the visible projectile, on a straight flight

 private:
  enum class State {
    Homing,    // follows its target, or stays with it
    Straight,  // flies to where its target was at the launch
    FlyingOn,  // has missed or lost its target
    Over       // AttackPayloadManager deletes it
  };

  void FollowThroughDoor();
  bool HasLostTarget() const;
  void Move();
  bool HasReachedTarget() const;
  bool IsFlightOver() const;

  // The visible projectile
  void ShowBody();
  void MoveBody();
  float BodyHeight(float lastHeight) const;
  float StraightFlightHeight(engine::Vector2 point) const;
  float AimHeight() const;

  State state = State::Homing;
  engine::Ref<world::ITargetable> target;
  engine::Vector2 direction;     // of the flight
  engine::Vector2 flyingOnFrom;  // where it missed or lost its target

  engine::Ref<presentation::ParticlesControl> body;  // null if the payload is invisible
  float launchHeight = 0;
  float slope = 0;  // how much a straight flight rises per unit of distance

  std::vector<engine::Ref<world::ITargetable>> alreadyHit;  // by this payload
  SpreadingChain chain;
};

// An arrow or a bolt, which hits once, where it reaches its target.
class SingleHitProjectilePayload : public SpawnedProjectilePayload {
 public:
  using SpawnedProjectilePayload::SpawnedProjectilePayload;

 protected:
  void OnTargetReached() override;
};

}  // namespace combat
