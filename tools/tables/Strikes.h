#pragma once
#include "game/config/SkillClass.h"

namespace tables {

// How often a skill strikes in its duration, each time with its full damage.
inline int Strikes(config::SkillClassEnum skill, float duration) {
  using enum config::SkillClassEnum;
  const float pause = skill == MeleeFreeMovement ? .2f : skill == MeleeAura || skill == RangeAura ? 1.5f : 0;
  return pause > 0 ? 1 + static_cast<int>(duration / pause) : 1;
}

}  // namespace tables
