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
  AttackPart& first = skill.parts.at(0);
  Payload& payload = skill.parts.at(1).payloads.at(0);
  first.movementType = type;
  first.movement = std::exchange(payload.range, 0.0f);
}

// Each part launches its payloads when it starts. So the payload moves to the first part, to be launched before the
// sender has moved. The second part remains as the rest of the animation.
Payload& LaunchBeforeMovement(Skill& skill) {
  AttackPart& first = skill.parts.at(0);
  AttackPart& second = skill.parts.at(1);
  first.payloads = std::exchange(second.payloads, {});
  return first.payloads.at(0);
}

// The payload follows the sender until the movement ends, and hits everyone nearby on each tick.
Payload& LaunchTrail(Skill& skill) {
  skill.parts.at(0).targetingType = TargetingTypes::Self;  // whom the payload follows
  Payload& trail = LaunchBeforeMovement(skill);
  trail.durationType = DurationTypes::Channeling;
  trail.tick = 0.2f;  // the description of Whirl mentions five hits a second
  return trail;
}

}  // namespace

void HitAtStart(Skill& skill, MovementTypes leapOrDash) {
  MoveInsteadOfWindUp(skill, leapOrDash);
  skill.parts.at(0).targetingType = TargetingTypes::Farthest;  // to whom the sender moves
  Payload& blow = LaunchBeforeMovement(skill);
  blow.durationType = DurationTypes::Instant;
}

void HitDuring(Skill& skill, MovementTypes leapOrDash) {
  MoveInsteadOfWindUp(skill, leapOrDash);
  Payload& trail = LaunchTrail(skill);
  trail.isUniqueTargeting = true;  // hits each enemy once
}

void HitAtEnd(Skill& skill, MovementTypes leapOrDash) {
  MoveInsteadOfWindUp(skill, leapOrDash);
  skill.parts.at(0).targetingType = TargetingTypes::Farthest;  // to whom the sender moves
  Payload& blow = skill.parts.at(1).payloads.at(0);
  blow.durationType = DurationTypes::Instant;
}

void HitWhileWalking(Skill& skill, float duration) {
  MoveInsteadOfWindUp(skill, MovementTypes::Free);
  skill.parts.at(0).duration = duration;
  Payload& trail = LaunchTrail(skill);
  trail.isTargetAnimationInterrupted = false;  // with five hits a second, the targets would stagger all the time
}

}  // namespace combat
