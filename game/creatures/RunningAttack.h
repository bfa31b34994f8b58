#pragma once
#include <memory>
#include <optional>

#include "engine/core/Vector.h"
#include "game/combat/Attack.h"

namespace creatures {

// The attack that a creature is carrying out at the moment.
//
// An attack consists of parts, usually a wind-up and a hit, which run one after another:
// 1. When a part begins, the creature aims. From then on, it turns to what it has aimed at.
// 2. It launches the payloads of this part. These are what hits the targets, such as a blow, a projectile or an aura.
// 3. Until the time of the part is up, the creature dashes, leaps or walks on. A few animations also carry it along.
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
    // Where a dash or leap starts and lands. In world space, because it can end in the next room.
    engine::Vector3 takeOff, landing;
    float progress = 0;  // from 0 to 1, as of the last frame
  };

  void PlaySound();

  void BeginPart();
  void ShowPart(const combat::AttackPart& part);
  engine::Vector2 FindAim(const combat::AttackPart& part) const;
  void LaunchPayloads(const combat::AttackPart& part);
  combat::Area::Targets FindTargets(const combat::Payload& payload, combat::AttackPart::TargetingTypes type) const;

  void UpdatePart();
  void MoveWithAnimation();
  void Fly(float progress);
  void EndPart();

  BaseCreature& creature;
  const bool isHero;
  const std::shared_ptr<combat::AttackExecution> execution;
  const combat::PlayerSkill* const skill;  // null for a basic attack
  const double startTime;
  const engine::Vector3 startPosition;  // in world space

  engine::Vector3 aimDirection;  // in world space; zero until the first part has aimed
  size_t nextPart = 0;
  std::optional<RunningPart> runningPart;  // empty between two parts
  bool hasSounded = false;
  bool isStopped = false;
};

}  // namespace creatures
