#include "game/combat/factories/SkillClasses.h"

namespace combat {

using config::SkillClassEnum;
using DurationTypes = Payload::DurationTypes;
using MovementTypes = AttackPart::MovementTypes;
using TargetingTypes = AttackPart::TargetingTypes;

namespace {

// Skills with a wind-up

void MakeProjectile(Payload& payload) {
  payload.DurationType = DurationTypes::SingleHitProjectile;
  payload.Speed = projectileSpeed;
}

// `carrier` is the target that the aura flies to and then stays with.
void MakeAura(AttackPart& second, TargetingTypes carrier, float duration) {
  second.TargetingType = carrier;
  second.Duration = 0;  // the sender doesn't wait for the aura to end
  Payload& payload = second.Payloads.at(0);
  payload.DurationType = DurationTypes::Constant;
  payload.Speed = projectileSpeed;
  payload.Duration = duration;
  payload.Tick = 1.5f;  // seconds between hits
}

void ApplySpreading(Payload& payload, const config::SkillSpreading& spreading) {
  const bool jumps = spreading.Length > 0;
  if (!jumps) {
    payload.VolleySize = spreading.Count;  // launched at this many enemies at once; 0 for an ordinary skill
    return;
  }
  // Each hit jumps on to other enemies nearby, but never back. Only projectiles can do that.
  MakeProjectile(payload);
  payload.IsSpreading = true;
  payload.IsUniqueTargeting = true;
  payload.SpreadingRange = spreading.Range;
  payload.SpreadingTargetsNumber = spreading.Count;
  payload.SpreadingChainLength = spreading.Length;
}

// Skills with a movement, which replaces the wind-up

void AddMovement(AttackPart& first, MovementTypes type, float range) {
  first.MovementType = type;
  first.Movement = range;
}

void MakeBlow(Payload& payload) {
  payload.DurationType = DurationTypes::Instant;
  payload.Range = 0;  // it hits where the sender is
}

// Stays with the sender and hits everyone nearby, again and again, until the movement ends.
void MakeTrail(Payload& payload) {
  payload.DurationType = DurationTypes::Channeling;
  payload.Range = 0;
  payload.Tick = 0.2f;  // the description of Whirl mentions five hits a second
}

// Lets the first part launch the payload, at the start of the movement. Otherwise, the second part does, at its end.
void LaunchAtStart(PlayerSkill& skill, TargetingTypes target) {
  AttackPart &first = skill.Parts.at(0), &second = skill.Parts.at(1);
  first.Payloads.swap(second.Payloads);
  first.TargetingType = target;
}

void MoveThenHit(PlayerSkill& skill, MovementTypes type, float range) {
  AddMovement(skill.Parts.at(0), type, range);
  MakeBlow(skill.Parts.at(1).Payloads.at(0));
}

void HitAndMove(PlayerSkill& skill, MovementTypes type, float range) {
  AddMovement(skill.Parts.at(0), type, range);
  MakeBlow(skill.Parts.at(1).Payloads.at(0));
  LaunchAtStart(skill, TargetingTypes::Farthest);
}

void HitOnTheWay(PlayerSkill& skill, MovementTypes type, float range) {
  AddMovement(skill.Parts.at(0), type, range);
  Payload& trail = skill.Parts.at(1).Payloads.at(0);
  MakeTrail(trail);
  trail.IsUniqueTargeting = true;  // hits each enemy once
  LaunchAtStart(skill, TargetingTypes::Self);
}

void WalkAndHit(PlayerSkill& skill, float range, float duration) {
  AddMovement(skill.Parts.at(0), MovementTypes::Free, range);
  skill.Parts.at(0).Duration = duration;
  Payload& trail = skill.Parts.at(1).Payloads.at(0);
  MakeTrail(trail);
  trail.IsTargetAnimationInterrupted = false;  // otherwise, its targets would never stop staggering
  LaunchAtStart(skill, TargetingTypes::Self);
}

}  // namespace

void ApplySkillClass(PlayerSkill& skill, SkillClassEnum kind, float range, float duration,
                     const config::SkillSpreading& spreading) {
  AttackPart& second = skill.Parts.at(1);
  Payload& payload = second.Payloads.at(0);
  switch (kind) {
    case SkillClassEnum::MeleeInstant:
      return ApplySpreading(payload, spreading);
    case SkillClassEnum::RangeInstant:
      MakeProjectile(payload);
      return ApplySpreading(payload, spreading);
    case SkillClassEnum::MeleeAura:
    case SkillClassEnum::NoDamage:
      MakeAura(second, TargetingTypes::Self, duration);
      return ApplySpreading(payload, spreading);
    case SkillClassEnum::RangeAura:
      MakeAura(second, TargetingTypes::Closest, duration);
      return ApplySpreading(payload, spreading);

    case SkillClassEnum::LeapStart:
      return HitAndMove(skill, MovementTypes::Leap, range);
    case SkillClassEnum::LeapDuring:
      return HitOnTheWay(skill, MovementTypes::Leap, range);
    case SkillClassEnum::LeapEnd:
      return MoveThenHit(skill, MovementTypes::Leap, range);
    case SkillClassEnum::DashStart:
      return HitAndMove(skill, MovementTypes::Dash, range);
    case SkillClassEnum::DashDuring:
      return HitOnTheWay(skill, MovementTypes::Dash, range);
    case SkillClassEnum::DashEnd:
      return MoveThenHit(skill, MovementTypes::Dash, range);
    case SkillClassEnum::MeleeFreeMovement:
      return WalkAndHit(skill, range, duration);
  }
}

}  // namespace combat
