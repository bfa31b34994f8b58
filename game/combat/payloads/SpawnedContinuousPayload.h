#pragma once
#include "engine/core/Time.h"
#include "game/combat/payloads/SpawnedProjectilePayload.h"

namespace combat {

// An area that hits everyone in it on each tick, for as long as the attack part that launched it runs. Example: the
// trail of a dash.
class SpawnedContinuousPayload : public SpawnedProjectilePayload {
 public:
  using SpawnedProjectilePayload::SpawnedProjectilePayload;
  ~SpawnedContinuousPayload() override;

 protected:
  void Step() override;

 private:
  using TargetRefs = std::vector<engine::Ref<world::ITargetable>>;

  void Tick();
  void ShowEffectOn(world::ITargetable& target) const;
  void StopEffectOn(const TargetRefs& targets) const;

  double nextTick = 0;
  TargetRefs lastTargets;  // hit by the last tick
};

// An aura. It lasts for its own duration, whatever its sender does next, or until the creature that carries it dies.
class SpawnedConstantPayload : public SpawnedContinuousPayload {
 public:
  using SpawnedContinuousPayload::SpawnedContinuousPayload;

 protected:
  void Step() override;

 private:
  const double spawnedTime = engine::Time::Now();
  const bool isCarried = Target() != nullptr;
};

}  // namespace combat
