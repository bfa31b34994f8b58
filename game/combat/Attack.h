#pragma once
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/Ref.h"
#include "engine/core/Vector.h"
#include "game/combat/Area.h"
#include "game/config/DamageType.h"
#include "game/config/SkillClass.h"

// The attacks of all creatures: blows, shots, auras and leaps.
//
// An attack is a sequence of parts, such as a wind-up and a hit. A part can move the attacker, and it can launch
// payloads. Payloads are what hits the targets.
//
// Attacks, parts and payloads are definitions: they are built once for each creature and then never change. Whenever
// the creature attacks, it makes a new AttackExecution. This has a Strike for each payload, with the damage it does
// this time.
namespace combat {

struct ICombatant;
struct SkillEffect;

enum class PayloadMovementType { FollowTarget, StraightForward };

constexpr float projectileSpeed = 15;  // units per second

// What an attack sends out to hit its targets.
struct Payload {
  enum class DurationTypes {
    Instant,              // hits once, when it is launched: a blow
    SingleHitProjectile,  // flies to its target and hits once: an arrow
    Constant,             // hits on each tick for a fixed duration, whatever its sender does next: an aura
    Channeling            // hits on each tick until the part that launched it ends: the trail of a dash
  };

  // How far away its target can be. If it doesn't fly, only its area counts.
  float Reach() const {
    const bool flies = Range != 0;
    return flies ? Range : Area->Reach();
  }

  DurationTypes DurationType = DurationTypes::Instant;
  float Duration = 0;  // seconds; only for the type Constant
  float Tick = 0;      // seconds between hits
  // For a hero's skill, the damage itself. For a monster's skill, a multiple of the damage that a basic attack would do
  // in the same time. 0 for a basic attack, whose damage only depends on the stats of the attacker.
  float BaseDamage = 0;
  config::DamageType DamageType = config::DamageType::Physical;
  bool IsNoDamage = false;                   // only applies its side effects
  bool IsTargetAnimationInterrupted = true;  // targets stagger when they are hit
  std::vector<std::shared_ptr<const SkillEffect>> SideEffects;

  std::shared_ptr<const combat::Area> Area;
  float Range = 0;  // how far away its target can be if it flies there; 0 if it doesn't fly
  float Speed = 0;  // units per second; 0 if it is always right at its target
  PayloadMovementType MovementType = PayloadMovementType::FollowTarget;
  config::ProjectileTargetingEnum OriginType = config::ProjectileTargetingEnum::FromSender;

  int MaxTargetsNumber = 0;        // per hit; 0 or less means unlimited
  bool IsUniqueTargeting = false;  // hits no target twice

  // A spreading payload jumps from each target to other enemies nearby.
  bool IsSpreading = false;
  float SpreadingRange = 0;
  int SpreadingChainLength = 0;    // how many times it can jump
  int SpreadingTargetsNumber = 0;  // how many enemies it jumps to at once

  // If this isn't 0, the attacker shoots a volley: it launches the payload at this many enemies at once.
  int VolleySize = 0;

  // Names of particle effects
  std::string CasterOnHitVisualEffect, TargetOnHitVisualEffect, TargetContinuousVisualEffect, ProjectileVisualEffect;
};

struct AttackPart {
  // Selects the target of the payloads:
  //
  // | Type       | Target                      |
  // |------------|-----------------------------|
  // | Self       | the attacker                |
  // | Farthest   | the farthest enemy in reach |
  // | all others | the closest enemy in reach  |
  //
  // It also decides where a dash or leap of the hero ends; see creatures/MovementHelper.h.
  enum class TargetingTypes { Self, Closest, Farthest, Random, Evasion };
  enum class MovementTypes {
    Root,  // only moves with the animation, for example a step forward
    Free,  // walks
    Dash,
    Leap
  };

  bool HasPayloads() const { return !Payloads.empty(); }

  TargetingTypes TargetingType = TargetingTypes::Self;
  float Duration = 0;  // seconds at attack speed 1
  float Movement = 0;  // how far the attacker can travel during this part
  MovementTypes MovementType = MovementTypes::Root;
  float CameraShakeForce = 0;                           // 0 if the camera doesn't shake
  float CameraShakeDuration = 0, CameraShakeDelay = 0;  // seconds
  std::vector<Payload> Payloads;                        // launched when the part starts
  std::string CasterContinuousVisualEffect;
};

class Attack {
 public:
  virtual ~Attack() = default;

  float Reach() const;                 // how far the attacker moves before and after the hit, plus the reach of the hit
  float DamageDelay() const;           // seconds from the start to the first payloads
  float TotalDuration() const;         // seconds at attack speed 1
  config::DamageType Element() const;  // damage type of the first payload
  bool operator==(const Attack& other) const { return Id == other.Id; }

  std::vector<AttackPart> Parts;
  std::string Id;                // of the attack, or of the skill's group
  std::string LocaleID;          // key of its localised name
  float AnimationType = 0;       // the number of its clip, as explained in CreatureController; negative for a leap
  bool IsAlternative = false;    // plays the alternative sound
  bool IsInterruptible = false;  // a hit interrupts it; never applies to the hero
};

// A basic attack of a hero or a monster. Combos chain attacks with matching poses.
class PlayerAttack : public Attack {
 public:
  config::ComboType ComboType = config::ComboType::Static;
  int InIndex = 0, OutIndex = 0;  // poses at the start and the end; -1 matches all
  float Knockback = 0;            // how far its hits push their targets; see Push.h
};

using ComboSeries = std::vector<std::shared_ptr<const PlayerAttack>>;

// A skill of a hero or a monster.
class PlayerSkill : public Attack {
 public:
  float Cooldown = 0;
  bool IsTargetRequired = false;  // the hero can only use it with an enemy in reach
  bool IsBoss = false;
  float InitialCooldown = 0;  // seconds after the monster first notices the hero
  std::string SfxID;
};

struct AttackExecution;

// What one payload does in one run of its attack. The damage is decided when the attack starts. All hits of the payload
// use it, even late ones.
struct Strike {
  const AttackExecution* execution = nullptr;
  const combat::Payload* Payload = nullptr;
  float Damage = 0;
  bool IsCrit = false;
  float CritMultiplier = 1;
};

// One run of an attack.
struct AttackExecution {
  AttackExecution(std::shared_ptr<const combat::Attack> attack, engine::Ref<ICombatant> sender);
  AttackExecution(const AttackExecution&) = delete;

  std::shared_ptr<const combat::Attack> Attack;
  engine::Ref<ICombatant> Sender;
  engine::Vector2 Direction;           // in which its blows strike, in the room's frame
  std::vector<Strike> Strikes;         // one per payload, in the order of the parts
  float TravelAfterStrike = 0;         // how far its animation still moves the sender after the strike
  std::optional<float> NextReach;      // from how far away the next attack of the combo can hit; unset if there is none
  std::string ProjectileVisualEffect;  // if not empty, replaces that of the payloads

  Strike& StrikeOf(const Payload& payload);
};

// Returns a pointer to the strike of this payload. It keeps the whole execution alive, so that a payload in flight can
// use it even after the attack has ended.
std::shared_ptr<const Strike> ShareStrike(const std::shared_ptr<AttackExecution>& execution, const Payload& payload);

}  // namespace combat
