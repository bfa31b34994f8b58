#pragma once
#include "game/combat/Attack.h"

// Skills that move their sender: leaps, dashes and walks.
//
// A new skill has two parts. First, the sender winds up. Then, the second part launches the payload, which is what
// hits. These functions let the sender move instead of winding up, and decide when the payload hits:
//
// | Function        | First part                                                 | Second part       |
// |-----------------|------------------------------------------------------------|-------------------|
// | HitAtStart      | a blow where the sender is, and then a leap or dash        | only takes time   |
// | HitDuring       | a leap or dash that hits everyone on the way, once         | only takes time   |
// | HitAtEnd        | a leap or dash                                             | a blow on arrival |
// | HitWhileWalking | a walk that hits everyone near the sender, again and again | only takes time   |
namespace combat {

void HitAtStart(Skill& skill, AttackPart::MovementTypes leapOrDash);
void HitDuring(Skill& skill, AttackPart::MovementTypes leapOrDash);
void HitAtEnd(Skill& skill, AttackPart::MovementTypes leapOrDash);
void HitWhileWalking(Skill& skill, float duration);  // seconds; the sender can walk freely

}  // namespace combat
