#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Ref.h"
#include "engine/core/Vector.h"
#include "game/combat/Area.h"
#include "game/config/DamageType.h"
#include "game/config/SkillClass.h"

namespace config {
struct SkillSpreading;
}
namespace creatures {
struct AnimationInfo;
class BaseCreature;
}  // namespace creatures

// The attacks of all creatures: blows, shots, auras and leaps. An attack is a sequence of parts, which can launch
// payloads. These are definitions, built once for a creature and never changed while they run. The random results of a
// single run are in its AttackExecution.
namespace combat {

struct SkillEffect;

enum class PayloadMovementType { FollowTarget, StraightForward };

constexpr float projectileSpeed = 15;  // units per second

// What an attack sends out to hit its targets.
struct Payload {
  enum class DurationTypes {
    Instant,              // hits once, when it is launched
    SingleHitProjectile,  // flies to its target and hits once
    Constant,             // stays for its duration and hits on each tick
    Channeling            // the same, but for as long as its attack part runs
  };

  float Reach() const { return Range == 0 ? Area->Reach() : Range; }

  DurationTypes DurationType = DurationTypes::Instant;
  float Duration = 0;
  float Tick = 0;        // seconds between hits
  float BaseDamage = 0;  // of a skill; for a monster's skill, a multiple of the monster's damage per second
  config::DamageType DamageType = config::DamageType::Physical;
  bool IsNoDamage = false;                   // only applies its side effects
  bool IsTargetAnimationInterrupted = true;  // targets stagger when they are hit
  std::vector<std::shared_ptr<const SkillEffect>> SideEffects;

  std::shared_ptr<const combat::Area> Area;
  float Range = 0;  // flight distance; 0 means the reach of the area
  float Speed = 0;  // units per second; 0 sticks to the target
  PayloadMovementType MovementType = PayloadMovementType::FollowTarget;
  config::ProjectileTargetingEnum OriginType = config::ProjectileTargetingEnum::FromSender;

  int MaxTargetsNumber = 0;        // per hit; 0 or less means unlimited
  bool IsUniqueTargeting = false;  // hits no target twice
  bool IsSpreading = false;        // each hit jumps to nearby enemies
  float SpreadingRange = 0;
  int SpreadingChainLength = 0;    // how many times it can jump
  int SpreadingTargetsNumber = 0;  // new targets per hit; without spreading, how many targets are shot at

  // Names of particle effects
  std::string CasterOnHitVisualEffect, TargetOnHitVisualEffect, TargetContinuousVisualEffect, ProjectileVisualEffect;
};

struct AttackPart {
  // How to choose the target of the payloads, or the destination of a dash or leap. Evasion avoids obstacles.
  enum class TargetingTypes { Self, Closest, Farthest, Random, Evasion };
  enum class MovementTypes { Root, Free, Dash, Leap };

  bool HasPayloads() const { return !Payloads.empty(); }

  TargetingTypes TargetingType = TargetingTypes::Self;
  float Duration = 0;  // seconds at attack speed 1
  float Movement = 0;  // how far the sender travels
  MovementTypes MovementType = MovementTypes::Root;
  float CameraShakeForce = 0, CameraShakeDuration = 0, CameraShakeDelay = 0;
  std::vector<Payload> Payloads;  // launched when the part starts
  std::string CasterContinuousVisualEffect;
};

class Attack {
 public:
  virtual ~Attack() = default;

  float Reach() const;                 // movement of all parts without payloads, plus the reach of the first payloads
  float DamageDelay() const;           // seconds from the start to the first payloads
  float TotalDuration() const;         // seconds at attack speed 1
  config::DamageType Element() const;  // damage type of the first payload
  bool operator==(const Attack& other) const { return Id == other.Id; }

  std::vector<AttackPart> Parts;
  std::string Id;        // of the attack, or of the skill's group
  std::string LocaleID;  // key of its localised name
  // Selects the animation: negative for a leap, 0 for any basic attack, 1 for any combo attack, otherwise the animation
  // with that number.
  float Threshold = 0;
  bool IsAlternative = false;    // plays the alternative sound
  bool IsInterruptible = false;  // a hit interrupts it; never applies to the hero
};

// A basic attack of a hero or a monster. Combos chain attacks with matching poses.
class PlayerAttack : public Attack {
 public:
  config::ComboType ComboType = config::ComboType::Static;
  int InIndex = 0, OutIndex = 0;  // poses at the start and the end; -1 matches all
  float Knockback = 0;            // multiplies the push of its hits
};

// A skill of a hero or a monster.
class PlayerSkill : public Attack {
 public:
  float Cooldown = 0;
  bool IsTargetRequired = false;  // the hero can only use it with an enemy in reach
  bool IsBoss = false;
  float InitialCooldown = 0;  // seconds after the monster is first alarmed
  std::string SfxID;

  // Adapts the two parts of a new skill, the wind-up and the hit, to its class, such as a leap or an aura. `range` is
  // how far it flies or carries the sender; `duration` is that of an aura or of free movement.
  void ApplySkillClass(config::SkillClassEnum kind, float range, float duration,
                       const config::SkillSpreading& spreading);

 private:
  void FillMovement(config::SkillClassEnum kind, float range, float duration);
  void FillSpreading(const config::SkillSpreading& spreading);
  void FillAura(float duration, const config::SkillSpreading& spreading);
};

struct AttackExecution;

// What one payload does in one run of its attack. It is rolled when the attack starts and never changes afterwards;
// even late hits use the same roll.
struct Strike {
  const AttackExecution* execution = nullptr;
  const combat::Payload* Payload = nullptr;
  float Damage = 0;
  bool IsCrit = false;
  float CritMultiplier = 1;
};

// One run of an attack. Everything in flight shares it: a std::shared_ptr<const Strike> keeps the whole execution
// alive.
struct AttackExecution {
  AttackExecution(std::shared_ptr<const combat::Attack> attack, engine::Ref<creatures::BaseCreature> sender);
  AttackExecution(const AttackExecution&) = delete;

  std::shared_ptr<const combat::Attack> Attack;
  engine::Ref<creatures::BaseCreature> Sender;
  engine::Vector2 Direction;                               // where the sender faced at the start, in the room's frame
  std::vector<Strike> Strikes;                             // one per payload, in the order of the parts
  const creatures::AnimationInfo* Animation = nullptr;     // the animation that plays; null for a leap
  std::shared_ptr<const combat::PlayerAttack> NextAttack;  // next attack of the combo, or null
  std::string ProjectileVisualEffect;                      // if not empty, replaces that of the payloads

  Strike& StrikeOf(const Payload& payload);
};

std::shared_ptr<const Strike> StrikeOf(const std::shared_ptr<AttackExecution>& execution, const Payload& payload);

}  // namespace combat
