#pragma once
#include "game/combat/Attack.h"
#include "game/config/SkillClass.h"
#include "game/config/SkillDefinitions.h"

namespace combat {

// Adapts a new skill to its class. A new skill has two parts: a wind-up, and then a part that launches a payload, which
// is what hits. This is what the parts become:
//
// | Class                  | First part                                   | Second part                             |
// |------------------------|----------------------------------------------|-----------------------------------------|
// | MeleeInstant           | wind-up                                      | a blow                                  |
// | RangeInstant           | wind-up                                      | a projectile                            |
// | MeleeAura, NoDamage    | wind-up                                      | an aura around the sender               |
// | RangeAura              | wind-up                                      | an aura around the closest enemy        |
// | LeapEnd, DashEnd       | a leap or dash                               | a blow                                  |
// | LeapStart, DashStart   | a blow, and at the same time a leap or dash  | nothing                                 |
// | LeapDuring, DashDuring | a leap or dash that hits everyone on the way | nothing                                 |
// | MeleeFreeMovement      | a walk that hits everyone nearby all along   | nothing                                 |
//
// NoDamage is for skills with nothing but side effects, such as a shout that heals the sender.
//
// `range` is how far a leap or dash can get, and `duration` how many seconds an aura or a walk lasts. With `spreading`,
// a skill with a wind-up hits several enemies. If its hits jump from enemy to enemy, the second part always launches a
// projectile, whatever the class.
void ApplySkillClass(PlayerSkill& skill, config::SkillClassEnum kind, float range, float duration,
                     const config::SkillSpreading& spreading);

}  // namespace combat
