#include "game/combat/Attack.h"

#include <algorithm>
#include <stdexcept>

#include "game/config/SkillDefinitions.h"

namespace combat {

using config::SkillClassEnum;
using MovementTypes = AttackPart::MovementTypes;
using TargetingTypes = AttackPart::TargetingTypes;
using DurationTypes = Payload::DurationTypes;

float Attack::Reach() const {
  float reach = 0;
  bool hasPayloads = false;
  for (const AttackPart& part : Parts) {
    if (!part.HasPayloads()) {
      reach += part.Movement;
    } else if (!hasPayloads) {
      hasPayloads = true;
      float farthest = 0;
      for (const Payload& payload : part.Payloads) farthest = std::max(farthest, payload.Reach());
      reach += farthest;
    }
  }
  return reach;
}

float Attack::DamageDelay() const {
  float delay = 0;
  for (const AttackPart& part : Parts) {
    if (part.HasPayloads()) break;
    delay += part.Duration;
  }
  return delay;
}

float Attack::TotalDuration() const {
  float duration = 0;
  for (const AttackPart& part : Parts) duration += part.Duration;
  return duration;
}

config::DamageType Attack::Element() const {
  const auto first = std::ranges::find_if(Parts, &AttackPart::HasPayloads);
  return first == Parts.end() ? config::DamageType::Physical : first->Payloads.front().DamageType;
}

// Skills

void PlayerSkill::ApplySkillClass(SkillClassEnum kind, float range, float duration,
                                  const config::SkillSpreading& spreading) {
  AttackPart& hit = Parts.at(1);
  switch (kind) {
    case SkillClassEnum::MeleeInstant:
      hit.MovementType = MovementTypes::Root;
      return FillSpreading(spreading);
    case SkillClassEnum::RangeInstant:
      hit.MovementType = MovementTypes::Root;
      hit.Payloads.at(0).DurationType = DurationTypes::SingleHitProjectile;
      return FillSpreading(spreading);
    case SkillClassEnum::MeleeAura:
    case SkillClassEnum::NoDamage:
      return FillAura(duration, spreading);
    case SkillClassEnum::RangeAura:
      FillAura(duration, spreading);
      hit.TargetingType = TargetingTypes::Closest;
      return;
    default:
      return FillMovement(kind, range, duration);
  }
}

void PlayerSkill::FillMovement(SkillClassEnum kind, float range, float duration) {
  constexpr float channelTick = 0.2f;  // the description of Whirl mentions five hits a second
  AttackPart &move = Parts.at(0), &hit = Parts.at(1);
  const bool isFree = kind == SkillClassEnum::MeleeFreeMovement;
  const bool isDash =
      kind == SkillClassEnum::DashStart || kind == SkillClassEnum::DashDuring || kind == SkillClassEnum::DashEnd;
  move.MovementType = isFree ? MovementTypes::Free : isDash ? MovementTypes::Dash : MovementTypes::Leap;
  move.Movement = range;
  move.TargetingType = TargetingTypes::Farthest;
  hit.Payloads.at(0).Range = 0;
  hit.Payloads.at(0).DurationType = DurationTypes::Instant;
  if (kind == SkillClassEnum::LeapEnd || kind == SkillClassEnum::DashEnd) return;  // hits after landing

  move.Payloads = std::move(hit.Payloads);
  hit.Payloads.clear();
  if (kind == SkillClassEnum::LeapStart || kind == SkillClassEnum::DashStart) return;

  // Hits everything along the way.
  Payload& channel = move.Payloads.at(0);
  channel.DurationType = DurationTypes::Channeling;
  channel.Tick = channelTick;
  channel.IsUniqueTargeting = !isFree;
  move.TargetingType = TargetingTypes::Self;
  if (!isFree) return;
  move.Duration = duration;
  channel.IsTargetAnimationInterrupted = false;
}

void PlayerSkill::FillSpreading(const config::SkillSpreading& spreading) {
  Payload& payload = Parts.at(1).Payloads.at(0);
  if (spreading.Length > 0) {
    payload.IsUniqueTargeting = true;
    payload.IsSpreading = true;
    payload.DurationType = DurationTypes::SingleHitProjectile;
    payload.MovementType = PayloadMovementType::FollowTarget;
  }
  payload.SpreadingRange = spreading.Range;
  payload.SpreadingTargetsNumber = spreading.Count;
  payload.SpreadingChainLength = spreading.Length;
  payload.Speed = projectileSpeed;
}

void PlayerSkill::FillAura(float duration, const config::SkillSpreading& spreading) {
  constexpr float auraTick = 1.5f;
  AttackPart& hit = Parts.at(1);
  hit.Duration = 0;
  hit.MovementType = MovementTypes::Root;
  Payload& payload = hit.Payloads.at(0);
  payload.Duration = duration;
  payload.DurationType = DurationTypes::Constant;
  payload.Tick = auraTick;
  FillSpreading(spreading);  // if it spreads, it becomes a projectile instead
  hit.TargetingType = TargetingTypes::Self;
}

// Executions

AttackExecution::AttackExecution(std::shared_ptr<const combat::Attack> attack,
                                 engine::Ref<creatures::BaseCreature> sender)
    : Attack(std::move(attack)), Sender(std::move(sender)) {
  for (const AttackPart& part : Attack->Parts) {
    for (const Payload& payload : part.Payloads) Strikes.push_back({.execution = this, .Payload = &payload});
  }
}

Strike& AttackExecution::StrikeOf(const Payload& payload) {
  const auto found = std::ranges::find(Strikes, &payload, &Strike::Payload);
  if (found == Strikes.end()) throw std::logic_error("The payload doesn't belong to the attack " + Attack->Id);
  return *found;
}

std::shared_ptr<const Strike> StrikeOf(const std::shared_ptr<AttackExecution>& execution, const Payload& payload) {
  return {execution, &execution->StrikeOf(payload)};
}

}  // namespace combat
