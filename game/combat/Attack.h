#pragma once
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/Colour.h"
#include "engine/core/Ref.h"
#include "engine/core/Vector.h"
#include "game/combat/Payload.h"

// The attacks of all creatures: blows, shots, auras and leaps.
//
// An attack consists of parts, which run one after another. Usually, there are two: the creature winds up, and then it
// strikes. To strike means to launch the payloads of a part, which are what hits the targets. In both parts, the
// creature can also move.
//
// All of this is built once for each creature and then never changes. Whenever the creature attacks, it makes a new
// AttackExecution, which has the damage that its payloads do this time.
namespace combat {

struct ICombatant;

struct AttackPart {
  // At whom the payloads of this part are launched, and where a dash or leap ends. Only enemies in reach count. For a
  // monster, the hero is the only enemy.
  enum class TargetingTypes {
    Self,  // payloads are launched at the attacker, and move with them; a dash or leap ends at the farthest enemy
    Closest,
    Farthest,
    // Only for dashes and leaps. Any payloads are launched at the closest enemy.
    Random,
    Evasion  // goes its full range, see creatures/LeapLanding.h
  };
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

  // How far away an enemy can be when the attack starts. Example:
  //
  //   attacker ------- leap: 5 -------> lands ---- area: 3 ----> enemy        reach: 8
  //
  // If the attacker strikes as they take off, the reach is only 3.
  float Reach() const;
  float WindUpDuration() const;        // seconds from the start to the strike, at attack speed 1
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

// What a creature uses unless a skill is ready. In a combo, each starts in the pose in which the last one ended.
class BasicAttack : public Attack {
 public:
  config::ComboType comboType = config::ComboType::Static;
  int startPose = 0, endPose = 0;  // from config::ComboPose; any attack can follow one that ends in the pose Free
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

// What one payload does in one run of its attack. The damage is rolled when the attack starts. All hits of the payload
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
  float TimeToStrike() const { return static_cast<float>(attack->WindUpDuration() - time); }

  std::shared_ptr<const Attack> attack;
  engine::Ref<ICombatant> sender;
  double time = 0;                     // since the start, in seconds at attack speed 1
  bool isOver = false;                 // has ended or was interrupted; its payloads may still be in flight
  engine::Vector2 direction;           // of its blows, in the room's frame
  std::vector<Strike> strikes;         // one per payload, in the order of the parts
  float travelAfterStrike = 0;         // how far its animation still moves the sender after the hit; for Push.h
  std::optional<float> nextReach;      // from how far away the next attack of the combo can hit; unset if there is none
  std::string projectileVisualEffect;  // if not empty, replaces that of the payloads

  Strike& StrikeOf(const Payload& payload);
};

// Returns a pointer to the strike of this payload. It keeps the whole execution alive, so that a payload in flight can
// use it even after the attack has ended.
std::shared_ptr<const Strike> ShareStrike(const std::shared_ptr<AttackExecution>& execution, const Payload& payload);

}  // namespace combat
