#pragma once
#include <memory>
#include <optional>

#include "engine/core/Vector.h"
#include "game/combat/Attack.h"

namespace creatures {

// The attack that a creature is carrying out at the moment.
//
// An attack consists of parts, usually a wind-up and a hit, which run one after another:
// 1. When a part begins, the creature aims at a point: where its dash or leap will land, or where its target is. It
//    turns there until the next part begins.
// 2. It launches the payloads of this part. These are what hits the targets, such as a blow, a projectile or an aura.
// 3. Until the time of the part is up, the creature dashes, leaps, walks on, or stays where it is. In the last case,
//    some animations still carry it forward a little.
class RunningAttack {
 public:
  // Starts the animation. `execution` contains the attack and its damage; the payloads share it.
  RunningAttack(BaseCreature& creature, std::shared_ptr<combat::AttackExecution> execution);

  bool Update();  // call it every frame; returns false if all parts are over
  // Call it at the end, or to interrupt the attack. This can happen in the middle of an update, if a target reflects
  // the damage and kills the attacker.
  void Stop();

  const combat::AttackExecution& Execution() const { return *execution; }

 private:
  struct RunningPart {
    const combat::AttackPart* definition;
    double startTime;
    // In world space, because a dash or leap can end in the next room.
    engine::Vector3 start;  // where the creature was when the part began
    engine::Vector3 aim;    // where its dash or leap lands; in other parts, where its target was
    float progress = 0;     // of its dash or leap as of the last frame, from 0 to 1
  };

  void PlaySound();

  void BeginPart();
  void ShowPart(const combat::AttackPart& part);
  engine::Vector2 FindAim(const combat::AttackPart& part) const;
  void LaunchPayloads(const combat::AttackPart& part);
  combat::Area::Targets FindTargets(const combat::Payload& payload, combat::AttackPart::TargetingTypes type) const;

  void UpdatePart();
  void MoveWithAnimation();
  void DashOrLeap(float progress);
  void EndPart();

  BaseCreature& creature;
  const bool isHero;
  const std::shared_ptr<combat::AttackExecution> execution;
  const combat::PlayerSkill* const skill;  // null for a basic attack
  const double startTime;
  const engine::Vector3 startPosition;  // in world space

  engine::Vector3 aimDirection;  // of the latest part, in world space; zero until the first part has aimed
  size_t nextPart = 0;
  std::optional<RunningPart> runningPart;  // empty between two parts
  bool hasSounded = false;
  bool isStopped = false;  // by `Stop`
};

}  // namespace creatures
