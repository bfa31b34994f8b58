#pragma once
#include "engine/core/Time.h"
#include "game/combat/flight/SpawnedProjectilePayload.h"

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
  using Touched = std::vector<engine::Ref<world::ITargetable>>;

  void Tick();
  void ShowOn(world::ITargetable& one) const;
  void StopOn(const Touched& gone) const;

  double nextTick = 0;
  Touched touched;  // targets of the last tick
};

// An aura. It lasts for its own duration, whatever its sender does next, or until the creature that carries it dies.
class SpawnedConstantPayload : public SpawnedContinuousPayload {
 public:
  using SpawnedContinuousPayload::SpawnedContinuousPayload;

 protected:
  void Step() override;

 private:
  const double spawnedTime = engine::Time::Now();
  const bool hasBearer = Target() != nullptr;
};

}  // namespace combat
