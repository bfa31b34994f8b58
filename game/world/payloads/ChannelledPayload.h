#pragma once
#include "engine/core/Time.h"
#include "game/world/payloads/MovingPayload.h"

namespace world {

// An area that hits everyone in it on each tick. It moves with its target. Example: the trail of a dash, whose target
// is the attacker. It lasts until the attack part that launched it is over, and calls
// `AttackPayloadManager::DestroyPayload`.
class ChannelledPayload : public MovingPayload {
 public:
  using MovingPayload::MovingPayload;
  ~ChannelledPayload() override;

 protected:
  void Step() override;

 private:
  using TargetRefs = std::vector<engine::Ref<combat::ITargetable>>;

  void Tick();
  void ShowEffectOn(combat::ITargetable& target) const;
  void StopEffectOn(const TargetRefs& targets) const;

  double nextTick = 0;
  TargetRefs lastTargets;  // hit by the last tick
  TargetRefs everHit;      // only for a payload that hits no target twice
};

// An aura: an area of the same kind, but with a duration of its own, whatever its sender does next. It ends early if
// the creature that carries it dies or enters a room of another type.
class AuraPayload : public ChannelledPayload {
 public:
  using ChannelledPayload::ChannelledPayload;

 protected:
  void Step() override;

 private:
  void UpdateSound() const;

  const double spawnedTime = engine::Time::Now();
  const bool isCarried = Target() != nullptr;  // false if it was launched without a target
};

}  // namespace world
