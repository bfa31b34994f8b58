#pragma once

namespace combat {
class Skill;
}

// Which skills answer the heavy blows that monsters announce with a mark on the floor:
//
// | Skill                 | Saves the hero if        |
// |-----------------------|--------------------------|
// | a stun or a knockback | it hits the attacker     |
// | a dash or a leap      | it ends outside the mark |
// | a shield              | always                   |
//
// Some blows, such as the curse of a caster, end with any hit. Their mark follows the hero, who can't leap off it.
//
// An answer is in time if the player chooses it before the mark is full, because the blow waits for it.
namespace creatures {

class BaseCreature;

// Whether the skill is one of these.
bool HelpsAgainstHeavyBlows(const combat::Skill& skill);

// Whether a blow is about to hit the hero, and they are using one of these skills or are about to.
bool IsAnsweringHeavyBlow(BaseCreature& hero);

// Whether the skill would save the hero from the next blow if the player used it now. False if no blow is about to hit
// the hero, or if they are already answering it.
bool SavesFromHeavyBlow(BaseCreature& hero, const combat::Skill& skill);

}  // namespace creatures
