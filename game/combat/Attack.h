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

// Every blow, shot, aura and leap of every creature: steps in time, and what each sends out. These are definitions,
// built once for a creature and never changed while they run; what one run of them rolls stands in an AttackExecution.
namespace combat {

struct SkillEffect;

enum class PayloadMovementType { FollowTarget, StraightForward };

constexpr float projectileSpeed = 15;  // units a second

// What reaches the targets.
struct Payload {
  enum class DurationTypes {
    Instant,              // hits once, at its launch
    SingleHitProjectile,  // flies to its target and hits once
    Constant,             // stays for its duration and hits at each tick
    Channeling            // the same for as long as its part runs
  };

  float Reach() const { return Range == 0 ? Area->Reach() : Range; }

  DurationTypes DurationType = DurationTypes::Instant;
  float Duration = 0;
  float Tick = 0;        // seconds between two hits
  float BaseDamage = 0;  // from the tables; 0 for basic attacks
  config::DamageType DamageType = config::DamageType::Physical;
  bool IsNoDamage = false;                   // only its effects count
  bool IsTargetAnimationInterrupted = true;  // who is hit staggers
  std::vector<std::shared_ptr<const SkillEffect>> SideEffects;

  std::shared_ptr<const combat::Area> Area;
  float Range = 0;  // of its flight; 0: as far as the area reaches
  float Speed = 0;  // units a second; 0 sticks to the target it follows
  PayloadMovementType MovementType = PayloadMovementType::FollowTarget;
  config::ProjectileTargetingEnum OriginType = config::ProjectileTargetingEnum::FromSender;

  int MaxTargetsNumber = 0;        // of one hit; below 1 there is no limit
  bool IsUniqueTargeting = false;  // nobody is hit twice
  bool IsSpreading = false;        // each hit goes on to enemies near by
  float SpreadingRange = 0;
  int SpreadingChainLength = 0;    // how often it goes on
  int SpreadingTargetsNumber = 0;  // new targets of each hit; without spreading: how many are shot at

  // Names of effects
  std::string CasterOnHitVisualEffect, TargetOnHitVisualEffect, TargetContinuousVisualEffect, ProjectileVisualEffect;
};

struct AttackPart {
  // How the target of its payloads is found, and where a dash or leap leads.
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

  float Reach() const;                 // movement up to the first payloads, and their own reach
  float DamageDelay() const;           // from the start to the first payloads
  float TotalDuration() const;         // all at attack speed 1
  config::DamageType Element() const;  // of its first payload
  bool operator==(const Attack& other) const { return Id == other.Id; }

  std::vector<AttackPart> Parts;
  std::string Id;        // of the attack, or of the skill's group
  std::string LocaleID;  // of its name
  // Which animation: negative a leap, 0 any basic blow, 1 any of a combo, else the one of that number.
  float Threshold = 0;
  bool IsAlternative = false;    // has the other sound
  bool IsInterruptible = false;  // a hit ends it; never the hero's
};

// A basic attack. Combos chain those whose poses fit.
class PlayerAttack : public Attack {
 public:
  config::ComboType ComboType = config::ComboType::Static;
  int InIndex = 0, OutIndex = 0;  // the poses it starts and ends in; -1 fits all
  float Knockback = 0;            // push of its hits
};

class PlayerSkill : public Attack {
 public:
  float Cooldown = 0;
  bool IsTargetRequired = false;  // of the hero: usable only with an enemy in reach
  bool IsBoss = false;
  float InitialCooldown = 0;  // seconds after a monster's first alarm
  std::string SfxID;

  // Turn the plain form, a wind-up and a hit, into what the skill's class asks for. The range is how far it flies or
  // carries, the duration that of an aura or of free movement.
  void Shape(config::SkillClassEnum kind, float range, float duration, const config::SkillSpreading& spreading);

 private:
  void FillMovement(config::SkillClassEnum kind, float range, float duration);
  void FillSpreading(const config::SkillSpreading& spreading);
  void FillAura(float duration, const config::SkillSpreading& spreading);
};

struct AttackExecution;

// What one payload does in one execution of its attack, rolled when the attack starts. Hits of it, also late ones, read
// it and never change it.
struct Strike {
  const AttackExecution* execution = nullptr;
  const combat::Payload* Payload = nullptr;
  float Damage = 0;
  bool IsCrit = false;
  float CritMultiplier = 1;
};

// One run of an attack. Whatever is in flight shares it: a std::shared_ptr<const Strike> keeps all of it alive.
struct AttackExecution {
  AttackExecution(std::shared_ptr<const combat::Attack> attack, engine::Ref<creatures::BaseCreature> sender);
  AttackExecution(const AttackExecution&) = delete;

  std::shared_ptr<const combat::Attack> Attack;
  engine::Ref<creatures::BaseCreature> Sender;
  engine::Vector2 Direction;                               // the sender's facing at the start, in its room's frame
  std::vector<Strike> Strikes;                             // one for each payload, part by part
  const creatures::AnimationInfo* Animation = nullptr;     // what it is shown by; none of a leap
  std::shared_ptr<const combat::PlayerAttack> NextAttack;  // of its combo, if one may follow
  std::string ProjectileVisualEffect;                      // the sender's own, in place of its payloads'

  Strike& StrikeOf(const Payload& payload);
};

std::shared_ptr<const Strike> StrikeOf(const std::shared_ptr<AttackExecution>& execution, const Payload& payload);

}  // namespace combat
