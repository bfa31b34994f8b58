#pragma once
#include "game/combat/payloads/SpawnedPayload.h"

namespace presentation {
class ParticlesControl;
}

namespace combat {

// A payload that stays in the world and moves. This class moves it; its subclasses decide when it hits. An arrow or a
// bolt is a SingleHitProjectilePayload, an aura or the trail of a dash a SpawnedContinuousPayload.
//
// There are two ways to get to a target:
// - A homing payload follows its target, even through doors. With a speed of 0, it is always where its target is. So an
//   aura stays with the creature that carries it.
// - Any other payload flies straight to where its target was at the launch, and can miss.
//
// A payload that has missed or lost its target flies on, until it hits a wall or has flown far enough.
class SpawnedProjectilePayload : public SpawnedPayload {
 public:
  // `target` is null if the payload is launched straight ahead.
  SpawnedProjectilePayload(std::shared_ptr<const combat::Strike> strike, engine::Vector2 origin,
                           engine::Vector2 direction, world::ITargetable* target);
  ~SpawnedProjectilePayload() override;

  void Update();  // call it every frame

  const combat::Strike& Strike() const { return *strike; }
  void End() { state = State::Over; }
  bool IsOver() const { return state == State::Over; }

 protected:
  virtual void Step();
  virtual void OnApproach() {}  // called every frame after it has moved, until it flies on
  void FlyOn();                 // without a target

  bool IsHoming() const { return Definition().MovementType == PayloadMovementType::FollowTarget; }
  world::ITargetable* Target() const { return target.Get(); }
  engine::Vector2 FlightDirection() const { return direction; }

  // World heights. Only the visible projectile has a height; hits are decided on the floor plane.
  float AimHeight() const;                                  // at which it should hit the target
  float StraightFlightHeight(engine::Vector2 point) const;  // at which a straight flight passes this point

 private:
  enum class State {
    Approaching,  // its target
    FlyingOn,     // has missed or lost its target
    Over          // AttackPayloadManager deletes it
  };

  void FollowThroughDoor();
  bool HasLostTarget() const;
  void FollowTarget(float step);
  void FlyStraight(float step);
  bool IsFlightOver() const;

  void ShowBody();
  void MoveBody();

  State state = State::Approaching;
  engine::Ref<world::ITargetable> target;
  engine::Vector2 direction;     // of the flight
  engine::Vector2 flyingOnFrom;  // where it missed or lost its target

  engine::Ref<presentation::ParticlesControl> body;  // the visible projectile; null if it has none
  float height = 0;                                  // of the body
  float launchHeight = 0;
  float slope = 0;  // how much a straight flight rises per unit of distance
};

}  // namespace combat
