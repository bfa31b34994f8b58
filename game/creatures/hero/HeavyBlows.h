#pragma once

namespace combat {
class Attack;
class Skill;
}  // namespace combat

// How the hero can answer a heavy blow. A monster announces it with a mark on the floor. Until the mark is full,
// players can use one of these skills:
//
// | Skill                 | Saves the hero if                          |
// |-----------------------|--------------------------------------------|
// | a stun or a knockback | it hits the attacker, which stops the blow |
// | a dash or a leap      | it ends outside the mark                   |
// | a shield              | always                                     |
//
// The curse of a caster stops if any skill hurts them. Its mark follows the hero, who can't leap off it.
namespace creatures {

class BaseCreature;

// Whether the skill is in this table. It may still be too late, or not reach the attacker.
bool CanAnswerHeavyBlows(const combat::Skill& skill);

// Whether a blow is about to hit the hero, and they are already using a skill against it, or will do so next.
bool IsAnsweringHeavyBlow(BaseCreature& hero);

// Whether a blow is about to hit the hero, and this skill would save them if the player used it now. False if they are
// already answering the blow.
bool SavesFromHeavyBlow(BaseCreature& hero, const combat::Skill& skill);

// Whether this blow stops if the attack hits the attacker.
bool CanStop(const combat::Attack& attack, const combat::Attack& blow);

}  // namespace creatures
