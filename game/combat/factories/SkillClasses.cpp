#include "game/combat/factories/SkillClasses.h"

namespace combat {

using config::SkillClassEnum;
using DurationTypes = Payload::DurationTypes;
using MovementTypes = AttackPart::MovementTypes;
using TargetingTypes = AttackPart::TargetingTypes;

namespace {

// Skills without a movement. They launch their payload after the wind-up.

void MakeProjectile(Payload& payload) {
  payload.DurationType = DurationTypes::SingleHitProjectile;
  payload.Speed = projectileSpeed;
}

// `carrier` is the target that the aura flies to and then stays with.
void MakeAura(AttackPart& hit, TargetingTypes carrier, float duration) {
  hit.TargetingType = carrier;
  hit.Duration = 0;  // the sender doesn't wait for the aura to end
  Payload& payload = hit.Payloads.at(0);
  payload.DurationType = DurationTypes::Constant;
  payload.Speed = projectileSpeed;
  payload.Duration = duration;
  payload.Tick = 1.5f;  // seconds between hits
}

void HitSeveralEnemies(Payload& payload, const config::SkillSpreading& spreading) {
  const bool jumps = spreading.Length > 0;
  if (!jumps) {
    payload.VolleySize = spreading.Count;  // launched at this many enemies at once
    return;
  }
  // Each hit jumps on to other enemies nearby, but never back. Only projectiles can do that, so whatever the payload
  // was before, it is one now.
  MakeProjectile(payload);
  payload.IsSpreading = true;
  payload.IsUniqueTargeting = true;
  payload.SpreadingRange = spreading.Range;
  payload.SpreadingTargetsNumber = spreading.Count;
  payload.SpreadingChainLength = spreading.Length;
}

// Skills with a movement. It takes the place of the wind-up.

enum class HitTime {
  AtEnd,
  AtStart,
  OnTheWay,  // hits everyone the sender meets, once
  AllAlong   // hits everyone near the sender, again and again
};

void AddMovement(PlayerSkill& skill, MovementTypes type, float range, HitTime time) {
  AttackPart& movement = skill.Parts.at(0);
  AttackPart& hit = skill.Parts.at(1);
  movement.MovementType = type;
  movement.Movement = range;
  movement.TargetingType = TargetingTypes::Farthest;  // goes to the farthest enemy in range
  Payload& payload = hit.Payloads.at(0);
  payload.DurationType = DurationTypes::Instant;
  payload.Range = 0;  // the sender moves, not the payload
  if (time == HitTime::AtEnd) return;

  movement.Payloads.swap(hit.Payloads);  // launches the payload when the movement starts
  if (time == HitTime::AtStart) return;

  // The payload is launched at the sender, and stays with them until the movement ends. With this targeting type, the
  // movement itself still goes to the farthest enemy.
  movement.TargetingType = TargetingTypes::Self;
  payload.DurationType = DurationTypes::Channeling;
  payload.Tick = 0.2f;  // the description of Whirl mentions five hits a second
  const bool hitsAgain = time == HitTime::AllAlong;
  payload.IsUniqueTargeting = !hitsAgain;
  payload.IsTargetAnimationInterrupted = !hitsAgain;  // otherwise, its targets would never stop staggering
}

}  // namespace

void ApplySkillClass(PlayerSkill& skill, SkillClassEnum kind, float range, float duration,
                     const config::SkillSpreading& spreading) {
  AttackPart& hit = skill.Parts.at(1);
  Payload& payload = hit.Payloads.at(0);
  switch (kind) {
    case SkillClassEnum::MeleeInstant:
      return HitSeveralEnemies(payload, spreading);
    case SkillClassEnum::RangeInstant:
      MakeProjectile(payload);
      return HitSeveralEnemies(payload, spreading);
    case SkillClassEnum::MeleeAura:
    case SkillClassEnum::NoDamage:
      MakeAura(hit, TargetingTypes::Self, duration);
      return HitSeveralEnemies(payload, spreading);
    case SkillClassEnum::RangeAura:
      MakeAura(hit, TargetingTypes::Closest, duration);
      return HitSeveralEnemies(payload, spreading);

    case SkillClassEnum::LeapStart:
      return AddMovement(skill, MovementTypes::Leap, range, HitTime::AtStart);
    case SkillClassEnum::LeapDuring:
      return AddMovement(skill, MovementTypes::Leap, range, HitTime::OnTheWay);
    case SkillClassEnum::LeapEnd:
      return AddMovement(skill, MovementTypes::Leap, range, HitTime::AtEnd);
    case SkillClassEnum::DashStart:
      return AddMovement(skill, MovementTypes::Dash, range, HitTime::AtStart);
    case SkillClassEnum::DashDuring:
      return AddMovement(skill, MovementTypes::Dash, range, HitTime::OnTheWay);
    case SkillClassEnum::DashEnd:
      return AddMovement(skill, MovementTypes::Dash, range, HitTime::AtEnd);
    case SkillClassEnum::MeleeFreeMovement:
      skill.Parts.at(0).Duration = duration;
      return AddMovement(skill, MovementTypes::Free, range, HitTime::AllAlong);
  }
}

}  // namespace combat
