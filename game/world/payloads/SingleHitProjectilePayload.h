#pragma once
#include "game/world/payloads/MovingPayload.h"
#include "game/world/payloads/SpreadingChain.h"

namespace world {

// An arrow or a bolt. It hits once, when it reaches its target: the target first, and then everyone else in its area.
//
// Some bolts then jump on to other enemies. Each jump is a new payload, a link of the chain.
class SingleHitProjectilePayload : public MovingPayload {
 public:
  SingleHitProjectilePayload(std::shared_ptr<const combat::Strike> strike, engine::Vector2 origin,
                             engine::Vector2 direction, combat::ITargetable* target, SpreadingChain chain);

 protected:
  void HitOrForgetTarget() override;

 private:
  void HitOnArrival();
  void HitOrMissInPassing();
  void HitTargetAndOthers();

  SpreadingChain chain;
};

}  // namespace world
