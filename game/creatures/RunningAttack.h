#pragma once
#include <memory>

#include "game/creatures/AttackFeedback.h"
#include "game/creatures/AttackMovement.h"

namespace creatures {

// The attack that a creature is carrying out at the moment.
//
// An attack consists of parts, usually a wind-up and a hit, which run one after another. When a part begins, it
// launches its payloads. These are what hits the targets, such as a blow, a projectile or an aura. Then the creature
// moves, or stays where it is, until the time of the part is up.
//
// The faster the creature attacks, the faster the time of its attack passes. Everything follows this time: the parts,
// the animation, the sounds and the mark on the floor. It stands still just before a heavy blow strikes, as long as the
// hero is answering it. So an answer is never too late if the player chooses it before the mark is full.
class RunningAttack {
 public:
  // Starts the animation. `execution` contains the attack and its damage; the payloads share it.
  RunningAttack(BaseCreature& creature, std::shared_ptr<combat::AttackExecution> execution);

  bool Update();  // call it every frame; returns false if all parts are over
  void Stop();    // call it at the end, or to interrupt the attack

  const std::shared_ptr<combat::AttackExecution>& Execution() const { return execution; }

 private:
  void BeginPart(const combat::AttackPart& part);
  void Strike(const combat::AttackPart& part);
  void LaunchPayloads(const combat::AttackPart& part);
  void UpdatePart();
  void EndPart();

  float Speed() const;  // 1 is as fast as the animation was made
  bool WaitsForAnswer() const;
  BaseCreature* FindThreatened() const;

  BaseCreature& creature;
  const std::shared_ptr<combat::AttackExecution> execution;
  AttackMovement movement;
  AttackFeedback feedback;
  size_t nextPart = 0;
  const combat::AttackPart* runningPart = nullptr;  // null between two parts, and after `Stop`
  double partStart = 0;                             // time of the attack when it began
};

}  // namespace creatures
