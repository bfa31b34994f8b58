#include "game/combat/factories/SkillClasses.h"

#include "game/combat/factories/MovementSkills.h"

namespace combat {

using config::SkillClassEnum;
using DurationTypes = Payload::DurationTypes;
using MovementTypes = AttackPart::MovementTypes;
using TargetingTypes = AttackPart::TargetingTypes;

namespace {

void MakeProjectile(Payload& payload) {
  payload.durationType = DurationTypes::SingleHitProjectile;
  payload.speed = projectileSpeed;
}

// `carrier` is the creature that the aura flies to and then stays with.
void MakeAura(AttackPart& second, TargetingTypes carrier, float duration) {
  second.targetingType = carrier;
  second.duration = 0;  // the sender doesn't wait for the aura to end
  Payload& payload = second.payloads.at(0);
  payload.durationType = DurationTypes::Constant;
  payload.speed = projectileSpeed;
  payload.duration = duration;
  payload.tick = 1.5f;  // seconds between hits
}

// Some skills hit several enemies, one after the other or at once.
void ApplySpreading(Payload& payload, const config::SkillSpreading& spreading) {
  const bool jumps = spreading.length > 0;
  if (!jumps) {
    payload.volleySize = spreading.count;  // launched at this many enemies at once; 0 for an ordinary skill
    return;
  }
  // Each hit jumps on to other enemies nearby, but never back. Only projectiles can do that, so even a blow or an aura
  // becomes one.
  MakeProjectile(payload);
  payload.isUniqueTargeting = true;
  payload.jumps = {.range = spreading.range, .chainLength = spreading.length, .targets = spreading.count};
}

}  // namespace

void ApplySkillClass(Skill& skill, SkillClassEnum kind, float duration, const config::SkillSpreading& spreading) {
  AttackPart& second = skill.parts.at(1);
  Payload& payload = second.payloads.at(0);
  switch (kind) {
    case SkillClassEnum::MeleeInstant:  // the payload already is a blow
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
      return HitAtStart(skill, MovementTypes::Leap);
    case SkillClassEnum::LeapDuring:
      return HitDuring(skill, MovementTypes::Leap);
    case SkillClassEnum::LeapEnd:
      return HitAtEnd(skill, MovementTypes::Leap);
    case SkillClassEnum::DashStart:
      return HitAtStart(skill, MovementTypes::Dash);
    case SkillClassEnum::DashDuring:
      return HitDuring(skill, MovementTypes::Dash);
    case SkillClassEnum::DashEnd:
      return HitAtEnd(skill, MovementTypes::Dash);
    case SkillClassEnum::MeleeFreeMovement:
      return HitWhileWalking(skill, duration);
  }
}

}  // namespace combat
