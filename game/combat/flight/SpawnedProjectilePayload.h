#pragma once
#include <vector>

#include "game/combat/flight/SpawnedPayload.h"

namespace presentation {
class ParticlesControl;
}

namespace combat {

// A payload that lives on: it flies to its target or sticks to it, also through doors. Having lost or missed it, it
// flies straight on, and ends at a wall.
class SpawnedProjectilePayload : public SpawnedPayload {
 public:
  // Those whom one chain has touched, known to all of its links.
  struct Chain {
    int length = 0;  // links before this one
    std::shared_ptr<std::vector<engine::Ref<world::ITargetable>>> affected;
  };

  SpawnedProjectilePayload(std::shared_ptr<const combat::Strike> strike, const PlacedArea& area,
                           world::ITargetable* target, Chain chain);
  ~SpawnedProjectilePayload() override;

  void Update();  // each frame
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
    bool bodyHits = false;  // it may still pass above or below
    bool isPast = false;    // where it would have met a target that stands still
  };

  bool IsTargetGone() const;
  bool Follows() const { return !isLost && Definition().MovementType == PayloadMovementType::FollowTarget; }
  void FollowThroughDoor();
  void Move();
  void CheckTarget();
  Arrival CheckFollowing() const;
  Arrival CheckStraight() const;
  bool HasLeft() const;

  void ShowBody();
  void MoveBody();
  float AimHeight() const;
  float HeightAt(engine::Vector2 place) const;  // of a straight flight

  void GoOnFrom(const Area::Targets& hit);
  Area::Targets GetTargetsForSpreading(const world::ITargetable& source) const;
  bool WasTouched(const world::ITargetable& one) const;

  engine::Ref<world::ITargetable> target;
  engine::Vector2 direction;
  bool isLost = false, isOver = false;
  engine::Vector2 lostAt;

  engine::Ref<presentation::ParticlesControl> body;
  float launchHeight = 0, slope = 0;

  std::vector<engine::Ref<world::ITargetable>> alreadyHit;
  Chain chain;
};

// An arrow or a bolt: hits once, where it arrives.
class SingleHitProjectilePayload : public SpawnedProjectilePayload {
 public:
  using SpawnedProjectilePayload::SpawnedProjectilePayload;

 protected:
  void OnTargetReached(bool bodyHits) override;
};

}  // namespace combat
