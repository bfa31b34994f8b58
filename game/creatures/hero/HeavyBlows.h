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
// | a shield              | it is up in time         |
//
// The first two have to be in time as well.
namespace creatures {

class BaseCreature;

// Whether the skill is one of these.
bool HelpsAgainstHeavyBlows(const combat::Skill& skill);

// Whether the skill would save the hero from the next blow if the player used it now. False if no blow is about to hit
// the hero, or if they are already answering it with a skill.
bool SavesFromHeavyBlow(BaseCreature& hero, const combat::Skill& skill);

}  // namespace creatures
