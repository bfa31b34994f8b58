#pragma once
#include <memory>

#include "game/creatures/AttackFeedback.h"
#include "game/creatures/AttackMovement.h"

namespace creatures {

// The attack that a creature is carrying out at the moment.
//
// An attack consists of parts, usually a wind-up and a strike, which run one after another. When a part begins, it
// launches its payloads. These are what hits the targets, such as a blow, a projectile or an aura. Then the creature
// moves, or stays where it is, until the time of the part is up.
//
// The attack has a time of its own, which passes faster if the creature attacks faster. Everything follows it: the
// parts, the animation, the sounds and the mark on the floor.
//
// A heavy blow is an attack that the hero can answer, see hero/HeavyBlows.h. If they are in the middle of an answer
// when it would strike, its time stands still until they have finished. So an answer is never too late if the player
// chooses it before the mark is full.
class RunningAttack {
 public:
  // Starts the animation. `execution` contains the attack and its damage; the payloads share it.
  RunningAttack(BaseCreature& creature, std::shared_ptr<combat::AttackExecution> execution);

  bool Update();  // call it every frame; returns false if all parts are over
  void Stop();    // call it at the end, or to interrupt the attack

  const std::shared_ptr<combat::AttackExecution>& Execution() const { return execution; }

 private:
  void BeginPart(const combat::AttackPart& newPart);
  void Strike();
  void ContinuePart();
  void EndPart();
  float Speed() const;

  BaseCreature* HeavyBlowTarget() const;
  bool WaitsForAnswer() const;

  BaseCreature& creature;
  const std::shared_ptr<combat::AttackExecution> execution;
  AttackMovement movement;
  AttackFeedback feedback;
  size_t partsBegun = 0;
  const combat::AttackPart* part = nullptr;  // the current one; null between two parts, and after the last one
  double partStart = 0;                      // time of the attack when the part began
};

}  // namespace creatures
