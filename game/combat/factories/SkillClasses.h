#pragma once
#include "game/combat/Attack.h"
#include "game/config/SkillClass.h"
#include "game/config/SkillDefinitions.h"

namespace combat {

// Adapts a new skill to its class. The skill must have two parts: a wind-up, and a hit with one payload.
//
// | Class                  | What the sender does                                                |
// |------------------------|---------------------------------------------------------------------|
// | MeleeInstant           | strikes once                                                        |
// | RangeInstant           | shoots a projectile                                                 |
// | MeleeAura, NoDamage    | surrounds themselves with an aura for `duration` seconds            |
// | RangeAura              | surrounds the closest enemy with an aura for `duration` seconds     |
// | LeapStart, DashStart   | strikes, and then leaps or dashes up to `range` units               |
// | LeapDuring, DashDuring | leaps or dashes up to `range` units, and hits everyone on the way   |
// | LeapEnd, DashEnd       | leaps or dashes up to `range` units, and then strikes               |
// | MeleeFreeMovement      | walks on for `duration` seconds, and hits everyone nearby all along |
//
// A leap, dash or walk takes the place of the wind-up. All other classes can hit several enemies, as `spreading` says.
void ApplySkillClass(PlayerSkill& skill, config::SkillClassEnum kind, float range, float duration,
                     const config::SkillSpreading& spreading);

}  // namespace combat
