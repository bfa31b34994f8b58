#include "game/combat/factories/SkillClasses.h"

namespace combat {

using config::SkillClassEnum;
using DurationTypes = Payload::DurationTypes;
using MovementTypes = AttackPart::MovementTypes;
using TargetingTypes = AttackPart::TargetingTypes;

namespace {

// The first part carries the sender to the farthest enemy. The payload stays in the second part, so that it hits at the
// end of the movement.
void FillMovement(PlayerSkill& skill, MovementTypes type, float range) {
  AttackPart& movement = skill.Parts.at(0);
  movement.MovementType = type;
  movement.Movement = range;
  movement.TargetingType = TargetingTypes::Farthest;

  Payload& payload = skill.Parts.at(1).Payloads.at(0);
  payload.Range = 0;
  payload.DurationType = DurationTypes::Instant;
}

// Moves the payload to the first part, which launches it before the movement begins.
void HitAtStart(PlayerSkill& skill) {
  skill.Parts.at(0).Payloads = std::move(skill.Parts.at(1).Payloads);
  skill.Parts.at(1).Payloads.clear();
}

// The payload stays with the sender during the movement, and hits everyone on the way once.
void HitAlongTheWay(PlayerSkill& skill) {
  constexpr float hitInterval = 0.2f;  // the description of Whirl mentions five hits a second
  HitAtStart(skill);
  AttackPart& movement = skill.Parts.at(0);
  movement.TargetingType = TargetingTypes::Self;
  Payload& payload = movement.Payloads.at(0);
  payload.DurationType = DurationTypes::Channeling;
  payload.Tick = hitInterval;
  payload.IsUniqueTargeting = true;
}

// The sender can run around while the payload hits everyone nearby again and again.
void HitWhileMovingFreely(PlayerSkill& skill, float duration) {
  HitAlongTheWay(skill);
  AttackPart& movement = skill.Parts.at(0);
  movement.Duration = duration;
  movement.Payloads.at(0).IsUniqueTargeting = false;
  movement.Payloads.at(0).IsTargetAnimationInterrupted = false;
}

void FillSpreading(PlayerSkill& skill, const config::SkillSpreading& spreading) {
  Payload& payload = skill.Parts.at(1).Payloads.at(0);
  payload.Speed = projectileSpeed;
  payload.SpreadingRange = spreading.Range;
  payload.SpreadingChainLength = spreading.Length;
  payload.IsSpreading = spreading.Length > 0;
  if (!payload.IsSpreading) {
    payload.VolleySize = spreading.Count;
    return;
  }
  payload.SpreadingTargetsNumber = spreading.Count;

  // Only projectiles can jump from target to target.
  payload.DurationType = DurationTypes::SingleHitProjectile;
  payload.MovementType = PayloadMovementType::FollowTarget;
  payload.IsUniqueTargeting = true;
}

// `carrier` is the target that the aura is launched at and stays with.
void FillAura(PlayerSkill& skill, TargetingTypes carrier, float duration) {
  constexpr float hitInterval = 1.5f;
  AttackPart& hit = skill.Parts.at(1);
  hit.Duration = 0;
  hit.TargetingType = carrier;
  Payload& payload = hit.Payloads.at(0);
  payload.DurationType = DurationTypes::Constant;
  payload.Duration = duration;
  payload.Tick = hitInterval;
}

}  // namespace

void ApplySkillClass(PlayerSkill& skill, SkillClassEnum kind, float range, float duration,
                     const config::SkillSpreading& spreading) {
  switch (kind) {
    case SkillClassEnum::MeleeInstant:
      return FillSpreading(skill, spreading);
    case SkillClassEnum::RangeInstant:
      skill.Parts.at(1).Payloads.at(0).DurationType = DurationTypes::SingleHitProjectile;
      return FillSpreading(skill, spreading);

    case SkillClassEnum::MeleeAura:
    case SkillClassEnum::NoDamage:
      FillAura(skill, TargetingTypes::Self, duration);
      return FillSpreading(skill, spreading);
    case SkillClassEnum::RangeAura:
      FillAura(skill, TargetingTypes::Closest, duration);
      return FillSpreading(skill, spreading);

    case SkillClassEnum::LeapStart:
      FillMovement(skill, MovementTypes::Leap, range);
      return HitAtStart(skill);
    case SkillClassEnum::LeapDuring:
      FillMovement(skill, MovementTypes::Leap, range);
      return HitAlongTheWay(skill);
    case SkillClassEnum::LeapEnd:
      return FillMovement(skill, MovementTypes::Leap, range);

    case SkillClassEnum::DashStart:
      FillMovement(skill, MovementTypes::Dash, range);
      return HitAtStart(skill);
    case SkillClassEnum::DashDuring:
      FillMovement(skill, MovementTypes::Dash, range);
      return HitAlongTheWay(skill);
    case SkillClassEnum::DashEnd:
      return FillMovement(skill, MovementTypes::Dash, range);

    case SkillClassEnum::MeleeFreeMovement:
      FillMovement(skill, MovementTypes::Free, range);
      return HitWhileMovingFreely(skill, duration);
  }
}

}  // namespace combat
