#pragma once
#include <algorithm>
#include <array>

#include "game/config/SkillClass.h"

namespace tables {

// How often a skill strikes in its duration, each time with its full damage.
inline int Strikes(config::SkillClassEnum skill, float duration) {
  using enum config::SkillClassEnum;
  const float pause = skill == MeleeFreeMovement ? .2f : skill == MeleeAura || skill == RangeAura ? 1.5f : 0;
  return pause > 0 ? 1 + static_cast<int>(duration / pause) : 1;
}

// The others reach only as far as their area, so there is nobody to aim at.
inline bool NeedsTarget(config::SkillClassEnum skill) {
  using enum config::SkillClassEnum;
  return std::ranges::count(std::array{LeapEnd, DashEnd, MeleeInstant, MeleeAura, RangeInstant, RangeAura}, skill) > 0;
}

}  // namespace tables
