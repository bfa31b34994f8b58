#include "game/combat/factories/MovementSkills.h"

#include <utility>

namespace combat {

using DurationTypes = Payload::DurationTypes;
using MovementTypes = AttackPart::MovementTypes;
using TargetingTypes = AttackPart::TargetingTypes;

namespace {

// The range of the skill becomes that of the leap or dash; a walk has no limit. The payload no longer has a range: it
// hits around the sender, wherever they are at that moment.
void MoveInsteadOfWindUp(Skill& skill, MovementTypes type) {
  AttackPart& first = skill.Parts.at(0);
  Payload& payload = skill.Parts.at(1).Payloads.at(0);
  first.MovementType = type;
  first.Movement = std::exchange(payload.Range, 0.0f);
}

// Each part launches its payloads when it starts. So the payload moves to the first part, to be launched before the
// sender has moved. The second part remains as the rest of the animation.
Payload& LaunchBeforeMovement(Skill& skill) {
  AttackPart& first = skill.Parts.at(0);
  AttackPart& second = skill.Parts.at(1);
  first.Payloads = std::exchange(second.Payloads, {});
  return first.Payloads.at(0);
}

// The payload follows the sender until the movement ends, and hits everyone nearby on each tick.
Payload& LaunchTrail(Skill& skill) {
  skill.Parts.at(0).TargetingType = TargetingTypes::Self;  // whom the payload follows
  Payload& trail = LaunchBeforeMovement(skill);
  trail.DurationType = DurationTypes::Channeling;
  trail.Tick = 0.2f;  // the description of Whirl mentions five hits a second
  return trail;
}

}  // namespace

void HitAtStart(Skill& skill, MovementTypes leapOrDash) {
  MoveInsteadOfWindUp(skill, leapOrDash);
  skill.Parts.at(0).TargetingType = TargetingTypes::Farthest;  // to whom the sender moves
  Payload& blow = LaunchBeforeMovement(skill);
  blow.DurationType = DurationTypes::Instant;
}

void HitDuring(Skill& skill, MovementTypes leapOrDash) {
  MoveInsteadOfWindUp(skill, leapOrDash);
  Payload& trail = LaunchTrail(skill);
  trail.IsUniqueTargeting = true;  // hits each enemy once
}

void HitAtEnd(Skill& skill, MovementTypes leapOrDash) {
  MoveInsteadOfWindUp(skill, leapOrDash);
  skill.Parts.at(0).TargetingType = TargetingTypes::Farthest;  // to whom the sender moves
  Payload& blow = skill.Parts.at(1).Payloads.at(0);
  blow.DurationType = DurationTypes::Instant;
}

void HitWhileWalking(Skill& skill, float duration) {
  MoveInsteadOfWindUp(skill, MovementTypes::Free);
  skill.Parts.at(0).Duration = duration;
  Payload& trail = LaunchTrail(skill);
  trail.IsTargetAnimationInterrupted = false;  // with five hits a second, the targets would stagger all the time
}

}  // namespace combat
