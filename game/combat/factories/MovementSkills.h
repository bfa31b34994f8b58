#pragma once
#include "game/combat/Attack.h"

// Skills that move their sender: leaps, dashes and walks.
//
// A new skill has two parts: a wind-up, and then a part that launches its payload, which is what hits. These functions
// replace the wind-up by a movement, and decide when the payload is launched.
namespace combat {

// A leap or a dash
void HitAtStart(PlayerSkill& skill, AttackPart::MovementTypes leapOrDash);  // a blow before the sender moves away
void HitDuring(PlayerSkill& skill, AttackPart::MovementTypes leapOrDash);   // hits everyone on the way, once
void HitAtEnd(PlayerSkill& skill, AttackPart::MovementTypes leapOrDash);    // a blow where the sender arrives

// The sender walks freely for this many seconds. Meanwhile, the skill hits everyone nearby, again and again.
void HitWhileWalking(PlayerSkill& skill, float duration);

}  // namespace combat
