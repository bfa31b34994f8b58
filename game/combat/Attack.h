#pragma once
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/Colour.h"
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

// What an attack sends out to hit its targets. It is launched at one target, but hits everyone in its area. Examples:
//
// | Payload                              | Launched at  | durationType        | Range | Speed |
// |--------------------------------------|--------------|---------------------|-------|-------|
// | a blow                               | an enemy     | Instant             | 0     | 0     |
// | an arrow                             | an enemy     | SingleHitProjectile | 8     | 15    |
// | an aura around an enemy              | this enemy   | Constant            | 8     | 15    |
// | the area around a whirling attacker  | the attacker | Channeling          | 0     | 0     |
struct Payload {
  enum class DurationTypes {
    Instant,              // hits once, when it is launched
    SingleHitProjectile,  // flies to its target and hits once
    Constant,             // hits on each tick for a fixed duration, whatever its sender does next
    Channeling            // hits on each tick until the part that launched it ends
  };

  // How far away its target can be. Without a range, this is as far as its area extends.
  float Reach() const { return range != 0 ? range : area->Reach(); }

  DurationTypes durationType = DurationTypes::Instant;
  float duration = 0;  // seconds; only for the type Constant
  float tick = 0;      // seconds between hits

  // Its meaning depends on the attack:
  // - Skill of a hero: the damage itself.
  // - Skill of a monster: a multiple of the damage that a basic attack would do in the same time.
  // - Basic attack: 0, because the damage only depends on the stats of the attacker.
  float baseDamage = 0;
  config::DamageType damageType = config::DamageType::Physical;
  bool isNoDamage = false;                   // only applies its side effects
  bool isTargetAnimationInterrupted = true;  // targets stagger when they are hit
  std::vector<std::shared_ptr<const SkillEffect>> sideEffects;

  std::shared_ptr<const Area> area;
  float range = 0;  // how far away its target can be at the launch; 0 if its area must reach the target
  float speed = 0;  // at which it moves to its target, in units per second; 0 if it is there immediately
  PayloadMovementType movementType = PayloadMovementType::FollowTarget;
  config::ProjectileTargetingEnum originType = config::ProjectileTargetingEnum::FromSender;

  int maxTargetsNumber = 0;        // how many targets in its area each hit affects; 0 or less means all of them
  bool isUniqueTargeting = false;  // hits no target twice

  // A spreading payload jumps from each target to other enemies nearby, such as a bolt of lightning.
  bool isSpreading = false;
  float spreadingRange = 0;        // of each jump
  int spreadingChainLength = 0;    // how many times in a row it can jump
  int spreadingTargetsNumber = 0;  // to how many enemies it jumps from each target

  // A volley is launched at several enemies at once, such as a handful of arrows.
  int volleySize = 0;  // at how many enemies; 0 if it isn't a volley

  // Names of particle effects
  std::string casterOnHitVisualEffect, targetOnHitVisualEffect, targetContinuousVisualEffect, projectileVisualEffect;
};

struct AttackPart {
  // For the hero, this selects two things: at whom the payloads are launched, and where a dash or leap ends.
  // creatures/LeapLanding.h has the details of the latter.
  //
  // | Type     | Payloads are launched at | A dash or leap ends   |
  // |----------|--------------------------|-----------------------|
  // | Self     | the hero                 | at the farthest enemy |
  // | Closest  | the closest enemy        | at the closest enemy  |
  // | Farthest | the farthest enemy       | at the farthest enemy |
  // | Random   | the closest enemy        | at a random enemy     |
  // | Evasion  | the closest enemy        | at its full range     |
  //
  // Only enemies in reach count. For a monster, the hero is the only enemy.
  enum class TargetingTypes { Self, Closest, Farthest, Random, Evasion };
  enum class MovementTypes {
    Root,  // only moves with the animation, for example a step forward
    Free,  // walks
    Dash,
    Leap
  };

  bool HasPayloads() const { return !payloads.empty(); }
  bool IsFlight() const { return movementType == MovementTypes::Dash || movementType == MovementTypes::Leap; }

  TargetingTypes targetingType = TargetingTypes::Self;
  float duration = 0;  // seconds at attack speed 1; a part with free movement always lasts this long
  float movement = 0;  // how far the attacker can travel during this part
  MovementTypes movementType = MovementTypes::Root;
  float cameraShakeForce = 0;                           // 0 if the camera doesn't shake
  float cameraShakeDuration = 0, cameraShakeDelay = 0;  // seconds
  std::vector<Payload> payloads;                        // launched when the part starts
  std::string casterContinuousVisualEffect;
};

class Attack {
 public:
  virtual ~Attack() = default;
  virtual bool IsSkill() const { return false; }     // otherwise, it is a basic attack
  virtual bool NeedsTarget() const { return true; }  // if not, it can be used with no enemy in reach

  // How far away an enemy can be. If the attacker leaps 5 units and then hits everyone within 3, this is 8. If they hit
  // as they take off, it is only 3.
  float Reach() const;
  float DamageDelay() const;           // seconds from the start to the first payloads
  float TotalDuration() const;         // seconds at attack speed 1
  config::DamageType Element() const;  // damage type of the first payload
  bool operator==(const Attack& other) const { return id == other.id; }

  std::vector<AttackPart> parts;
  std::string id;                // of the attack, or of the skill's group
  std::string localeID;          // key of its localised name
  float animationType = 0;       // the number of its clip, as explained in CreatureAnimation; negative for a leap
  bool isAlternative = false;    // plays the alternative sound
  bool isInterruptible = false;  // a hit interrupts it; never applies to the hero
  bool isHeavyBlow = false;      // a mark on the floor announces it, so that players can answer it
  engine::Colour markColour;     // of this mark
  float knockback = 0;           // how far its hits push their targets, see Push.h; 0 for skills
  std::string sfxID;             // of its sounds; empty for basic attacks, which sound like the weapon
};

// What a creature uses unless a skill is ready. Combos chain attacks with matching poses.
class BasicAttack : public Attack {
 public:
  config::ComboType comboType = config::ComboType::Static;
  int inIndex = 0, outIndex = 0;  // poses at the start and the end; -1 matches all
};

using ComboSeries = std::vector<std::shared_ptr<const BasicAttack>>;

class Skill : public Attack {
 public:
  bool IsSkill() const override { return true; }
  bool NeedsTarget() const override { return isTargetRequired; }

  float cooldown = 0;
  bool isTargetRequired = false;  // the hero can only use it with an enemy in reach
  bool isBoss = false;
  float initialCooldown = 0;  // seconds after the monster first notices the hero
};

struct AttackExecution;

// What one payload does in one run of its attack. The damage is decided when the attack starts. All hits of the payload
// use it, even late ones.
struct Strike {
  const AttackExecution* execution = nullptr;
  const Payload* payload = nullptr;
  float damage = 0;
  bool isCrit = false;
  float critMultiplier = 1;
};

// One run of an attack.
struct AttackExecution {
  AttackExecution(std::shared_ptr<const combat::Attack> attack, engine::Ref<ICombatant> sender);
  AttackExecution(const AttackExecution&) = delete;

  // Seconds until the first payloads are launched, at attack speed 1. Negative after that.
  float TimeToStrike() const { return static_cast<float>(attack->DamageDelay() - time); }

  std::shared_ptr<const Attack> attack;
  engine::Ref<ICombatant> sender;
  double time = 0;                     // since the start, in seconds at attack speed 1
  bool isOver = false;                 // has ended or was interrupted; its payloads may still be in flight
  engine::Vector2 direction;           // of its blows, in the room's frame
  std::vector<Strike> strikes;         // one per payload, in the order of the parts
  float travelAfterStrike = 0;         // how far its animation still moves the sender after the hit
  std::optional<float> nextReach;      // from how far away the next attack of the combo can hit; unset if there is none
  std::string projectileVisualEffect;  // if not empty, replaces that of the payloads

  Strike& StrikeOf(const Payload& payload);
};

// Returns a pointer to the strike of this payload. It keeps the whole execution alive, so that a payload in flight can
// use it even after the attack has ended.
std::shared_ptr<const Strike> ShareStrike(const std::shared_ptr<AttackExecution>& execution, const Payload& payload);

}  // namespace combat
