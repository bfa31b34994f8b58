#pragma once
#include "game/combat/Attack.h"
#include "game/config/SkillClass.h"
#include "game/config/SkillDefinitions.h"

namespace combat {

// Adapts a new skill to its class, such as a leap or an aura.
//
// The skill must have two parts: a wind-up, and a hit with one payload. Classes with a movement replace the wind-up:
// the creature leaps, dashes or runs during this part. The class also decides when the payload is launched, and how it
// hits.
//
// `range` is how far a movement goes. `duration` is how long an aura or a free movement lasts, in seconds.
void ApplySkillClass(PlayerSkill& skill, config::SkillClassEnum kind, float range, float duration,
                     const config::SkillSpreading& spreading);

}  // namespace combat
