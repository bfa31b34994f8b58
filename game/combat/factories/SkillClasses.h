#pragma once
#include "game/combat/Attack.h"
#include "game/config/SkillClass.h"
#include "game/config/SkillDefinitions.h"

namespace combat {

// Turns a new skill into one of its class. A new skill has two parts: a wind-up, and then a part that launches its
// payload, which is what hits. The class decides what the payload is:
//
// | Class        | Payload                                                                      |
// |--------------|------------------------------------------------------------------------------|
// | MeleeInstant | a blow                                                                       |
// | RangeInstant | a projectile                                                                 |
// | MeleeAura    | an aura around the sender                                                    |
// | RangeAura    | an aura around the closest enemy                                             |
// | NoDamage     | like MeleeAura, but without damage, for skills such as a shout that heals    |
// | the others   | see MovementSkills.h: the sender leaps, dashes or walks instead of a wind-up |
//
// `duration` is how many seconds an aura or a walk lasts. With `spreading`, a skill with a wind-up hits several
// enemies.
void ApplySkillClass(Skill& skill, config::SkillClassEnum kind, float duration,
                     const config::SkillSpreading& spreading);

}  // namespace combat
