#include "game/combat/factories/MovementSkills.h"

#include <utility>

namespace combat {

using DurationTypes = Payload::DurationTypes;
using MovementTypes = AttackPart::MovementTypes;
using TargetingTypes = AttackPart::TargetingTypes;

namespace {

// The sender covers the range of the skill, so the payload no longer has to fly.
void ReplaceWindUp(PlayerSkill& skill, MovementTypes type) {
  AttackPart& movement = skill.Parts.at(0);
  Payload& payload = skill.Parts.at(1).Payloads.at(0);
  movement.MovementType = type;
  movement.Movement = payload.Range;
  payload.Range = 0;
}

// Moves the payload from the second part to the movement, which launches it as soon as it starts.
Payload& LaunchAtStart(PlayerSkill& skill, TargetingTypes target) {
  AttackPart& movement = skill.Parts.at(0);
  movement.Payloads = std::exchange(skill.Parts.at(1).Payloads, {});
  movement.TargetingType = target;
  return movement.Payloads.at(0);
}

// The payload stays with the sender until the movement ends, and hits everyone nearby on each tick.
Payload& LaunchTrail(PlayerSkill& skill) {
  Payload& trail = LaunchAtStart(skill, TargetingTypes::Self);
  trail.DurationType = DurationTypes::Channeling;
  trail.Tick = 0.2f;  // the description of Whirl mentions five hits a second
  return trail;
}

}  // namespace

void HitAtStart(PlayerSkill& skill, MovementTypes leapOrDash) {
  ReplaceWindUp(skill, leapOrDash);
  Payload& blow = LaunchAtStart(skill, TargetingTypes::Farthest);  // the enemy to whom the sender moves
  blow.DurationType = DurationTypes::Instant;
}

void HitDuring(PlayerSkill& skill, MovementTypes leapOrDash) {
  ReplaceWindUp(skill, leapOrDash);
  Payload& trail = LaunchTrail(skill);
  trail.IsUniqueTargeting = true;  // hits each enemy once
}

void HitAtEnd(PlayerSkill& skill, MovementTypes leapOrDash) {
  ReplaceWindUp(skill, leapOrDash);
  skill.Parts.at(0).TargetingType = TargetingTypes::Farthest;  // the enemy to whom the sender moves
  Payload& blow = skill.Parts.at(1).Payloads.at(0);            // launched by the second part, after the movement
  blow.DurationType = DurationTypes::Instant;
}

void HitWhileWalking(PlayerSkill& skill, float duration) {
  ReplaceWindUp(skill, MovementTypes::Free);
  skill.Parts.at(0).Duration = duration;
  Payload& trail = LaunchTrail(skill);
  trail.IsTargetAnimationInterrupted = false;  // otherwise, its targets would never stop staggering
}

}  // namespace combat
