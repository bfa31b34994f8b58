#include "game/combat/factories/SkillClasses.h"

namespace combat {

using config::SkillClassEnum;
using DurationTypes = Payload::DurationTypes;
using MovementTypes = AttackPart::MovementTypes;
using TargetingTypes = AttackPart::TargetingTypes;

namespace {

// Skills without a movement

// `carrier` is the target that the aura is launched at and stays with.
void MakeAura(AttackPart& hit, TargetingTypes carrier, float duration) {
  constexpr float hitInterval = 1.5f;
  hit.Duration = 0;
  hit.TargetingType = carrier;
  Payload& payload = hit.Payloads.at(0);
  payload.DurationType = DurationTypes::Constant;
  payload.Duration = duration;
  payload.Tick = hitInterval;
}

// If the spreading has a length, each hit jumps on to `Count` other enemies. Otherwise, the payload is launched at
// `Count` enemies at once.
void Spread(Payload& payload, const config::SkillSpreading& spreading) {
  payload.Speed = projectileSpeed;
  payload.IsSpreading = spreading.Length > 0;
  if (!payload.IsSpreading) {
    payload.VolleySize = spreading.Count;
    return;
  }
  payload.SpreadingRange = spreading.Range;
  payload.SpreadingChainLength = spreading.Length;
  payload.SpreadingTargetsNumber = spreading.Count;
  payload.IsUniqueTargeting = true;
  // Only projectiles can jump. So even a blow or an aura becomes one.
  payload.DurationType = DurationTypes::SingleHitProjectile;
  payload.MovementType = PayloadMovementType::FollowTarget;
}

// Skills with a movement

// The sender moves during the first part. The payload stays in the second part, which strikes after that.
void AddMovement(PlayerSkill& skill, MovementTypes type, float range) {
  skill.Parts.at(0).MovementType = type;
  skill.Parts.at(0).Movement = range;
  skill.Parts.at(0).TargetingType = TargetingTypes::Farthest;
  Payload& payload = skill.Parts.at(1).Payloads.at(0);
  payload.DurationType = DurationTypes::Instant;
  payload.Range = 0;  // the sender moves, not the payload
}

// Moves the payload to the first part, which launches it when the movement starts.
Payload& LaunchAtStart(PlayerSkill& skill) {
  skill.Parts.at(0).Payloads = std::move(skill.Parts.at(1).Payloads);
  skill.Parts.at(1).Payloads.clear();
  return skill.Parts.at(0).Payloads.at(0);
}

// The payload stays with the sender during the movement, and hits everyone nearby at intervals.
Payload& HitAllAlong(PlayerSkill& skill) {
  Payload& payload = LaunchAtStart(skill);
  skill.Parts.at(0).TargetingType = TargetingTypes::Self;
  payload.DurationType = DurationTypes::Channeling;
  payload.Tick = 0.2f;  // the description of Whirl mentions five hits a second
  return payload;
}

}  // namespace

void ApplySkillClass(PlayerSkill& skill, SkillClassEnum kind, float range, float duration,
                     const config::SkillSpreading& spreading) {
  AttackPart& hit = skill.Parts.at(1);
  const bool isLeap =
      kind == SkillClassEnum::LeapStart || kind == SkillClassEnum::LeapDuring || kind == SkillClassEnum::LeapEnd;
  const MovementTypes leapOrDash = isLeap ? MovementTypes::Leap : MovementTypes::Dash;
  switch (kind) {
    case SkillClassEnum::MeleeInstant:
      return Spread(hit.Payloads.at(0), spreading);
    case SkillClassEnum::RangeInstant:
      hit.Payloads.at(0).DurationType = DurationTypes::SingleHitProjectile;
      return Spread(hit.Payloads.at(0), spreading);

    case SkillClassEnum::MeleeAura:
    case SkillClassEnum::NoDamage:
      MakeAura(hit, TargetingTypes::Self, duration);
      return Spread(hit.Payloads.at(0), spreading);
    case SkillClassEnum::RangeAura:
      MakeAura(hit, TargetingTypes::Closest, duration);
      return Spread(hit.Payloads.at(0), spreading);

    case SkillClassEnum::LeapStart:
    case SkillClassEnum::DashStart:
      AddMovement(skill, leapOrDash, range);
      LaunchAtStart(skill);
      return;
    case SkillClassEnum::LeapDuring:
    case SkillClassEnum::DashDuring:
      AddMovement(skill, leapOrDash, range);
      HitAllAlong(skill).IsUniqueTargeting = true;  // so that it hits everyone once
      return;
    case SkillClassEnum::LeapEnd:
    case SkillClassEnum::DashEnd:
      return AddMovement(skill, leapOrDash, range);

    case SkillClassEnum::MeleeFreeMovement:
      AddMovement(skill, MovementTypes::Free, range);
      HitAllAlong(skill).IsTargetAnimationInterrupted = false;
      skill.Parts.at(0).Duration = duration;
      return;
  }
}

}  // namespace combat
