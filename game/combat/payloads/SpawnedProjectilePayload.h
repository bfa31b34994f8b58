#pragma once
#include <vector>

#include "game/combat/payloads/SpawnedPayload.h"

namespace presentation {
class ParticlesControl;
}

namespace combat {

// A payload that lives on. It flies to its target or sticks to it, and follows it through doors. Once it has lost or
// missed the target, it flies straight on until it reaches a wall or a maximum distance.
class SpawnedProjectilePayload : public SpawnedPayload {
 public:
  // All links of a chain share the list of the targets it has touched.
  struct Chain {
    int length = 0;  // number of links before this one
    std::shared_ptr<std::vector<engine::Ref<world::ITargetable>>> affected;
  };

  SpawnedProjectilePayload(std::shared_ptr<const combat::Strike> strike, const PlacedArea& area,
                           world::ITargetable* target, Chain chain);
  ~SpawnedProjectilePayload() override;

  void Update();  // call it every frame
  Area::Targets Hit(Area::Targets targets) override;

  const combat::Strike& Strike() const { return *strike; }
  void End() { isOver = true; }
  bool IsOver() const { return isOver; }

 protected:
  virtual void Step();
  virtual void OnTargetReached(bool /*bodyHits*/) {}
  void LoseTarget();
  world::ITargetable* Target() const { return target.Get(); }

 private:
  struct Arrival {
    bool isThere = false;
    bool bodyHits = false;  // false if the visible projectile passes above or below the target
    bool isPast = false;    // has passed the target
  };

  bool IsTargetGone() const;
  bool Follows() const { return !hasLostTarget && Definition().MovementType == PayloadMovementType::FollowTarget; }
  void FollowThroughDoor();
  void Move();
  void CheckTarget();
  Arrival CheckFollowing() const;
  Arrival CheckStraight() const;
  bool IsFlightOver() const;

  void ShowBody();
  void MoveBody();
  float AimHeight() const;
  float HeightAt(engine::Vector2 position) const;  // for a straight flight

  void SpreadFrom(const Area::Targets& hit);
  Area::Targets GetTargetsForSpreading(const world::ITargetable& source) const;
  bool WasTouched(const world::ITargetable& candidate) const;

  engine::Ref<world::ITargetable> target;
  engine::Vector2 direction;
  bool hasLostTarget = false, isOver = false;
  engine::Vector2 targetLostAt;

  engine::Ref<presentation::ParticlesControl> body;
  float launchHeight = 0, slope = 0;

  std::vector<engine::Ref<world::ITargetable>> alreadyHit;
  Chain chain;
};

// An arrow or a bolt, which hits once, where it arrives.
class SingleHitProjectilePayload : public SpawnedProjectilePayload {
 public:
  using SpawnedProjectilePayload::SpawnedProjectilePayload;

 protected:
  void OnTargetReached(bool bodyHits) override;
};

}  // namespace combat
