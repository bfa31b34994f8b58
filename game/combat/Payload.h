#pragma once
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "game/combat/Area.h"
#include "game/config/DamageType.h"
#include "game/config/SkillClass.h"

namespace combat {

struct SkillEffect;

enum class PayloadMovementType { FollowTarget, StraightForward };

constexpr float projectileSpeed = 15;  // units per second

// What an attack sends out to hit its targets. It is launched at one target, but hits everyone in its area. Examples:
//
// | Payload                                      | Launched at  | durationType        | range | speed |
// |----------------------------------------------|--------------|---------------------|-------|-------|
// | a blow                                       | an enemy     | Instant             | 0     | 0     |
// | an arrow                                     | an enemy     | SingleHitProjectile | 8     | 15    |
// | a cloud that flies to an enemy and stays     | an enemy     | Constant            | 8     | 15    |
// | the area around an attacker who whirls about | the attacker | Channeling          | 0     | 0     |
struct Payload {
  enum class DurationTypes {
    Instant,              // hits once, when it is launched
    SingleHitProjectile,  // flies to its target and hits once
    Constant,             // hits on each tick for a fixed duration, whatever its sender does next
    Channeling            // hits on each tick until the part of the attack that launched it ends
  };

  // Timing
  DurationTypes durationType = DurationTypes::Instant;
  float duration = 0;  // seconds; only for the type Constant
  float tick = 0;      // seconds between hits

  // Effect of a hit. The damage of a basic attack only depends on the stats of the attacker, so its `baseDamage` is 0.
  // That of a skill is what the tables say: for a hero the damage itself, and for a monster a multiple of the damage
  // that its basic attack would do in the same time.
  float baseDamage = 0;
  bool HasOwnDamage() const { return baseDamage > 0; }  // false for basic attacks
  config::DamageType damageType = config::DamageType::Physical;
  bool isNoDamage = false;                   // only applies its side effects
  bool isTargetAnimationInterrupted = true;  // targets stagger when they are hit
  std::vector<std::shared_ptr<const SkillEffect>> sideEffects;

  // Area. A ranged payload hits around its target, and any other around the attacker.
  bool IsRanged() const { return range > 0; }
  float Reach() const { return IsRanged() ? range : area->Reach(); }  // how far away its target can be at the launch
  std::shared_ptr<const Area> area;
  float range = 0;
  float speed = 0;  // at which it moves to its target, in units per second; 0 if it is there immediately
  PayloadMovementType movementType = PayloadMovementType::FollowTarget;
  config::ProjectileTargetingEnum originType = config::ProjectileTargetingEnum::FromSender;

  // Number of targets
  int maxTargetsNumber = 0;        // how many targets in its area each hit affects; 0 or less means all of them
  bool isUniqueTargeting = false;  // hits no target twice

  // Some payloads jump from each target to other enemies nearby, such as a bolt of lightning.
  struct Jumps {
    float range = 0;      // of each jump
    int chainLength = 0;  // how many jumps, one after the other
    int targets = 0;      // to how many enemies it jumps from each target
  };
  std::optional<Jumps> jumps;

  // A volley is launched at several enemies at once, such as a handful of arrows.
  int volleySize = 0;  // at how many enemies; 0 if it isn't a volley

  // Names of particle effects
  std::string casterOnHitVisualEffect, targetOnHitVisualEffect, targetContinuousVisualEffect, projectileVisualEffect;
};

}  // namespace combat
