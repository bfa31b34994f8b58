#pragma once
#include <algorithm>
#include <array>

#include "game/config/SkillClass.h"

namespace tables {

// How many times a skill hits during its duration, each time with its full damage.
inline int HitCount(config::SkillClassEnum skill, float duration) {
  using enum config::SkillClassEnum;
  const float interval = skill == MeleeFreeMovement ? .2f : skill == MeleeAura || skill == RangeAura ? 1.5f : 0;
  return interval > 0 ? 1 + static_cast<int>(duration / interval) : 1;
}

// Skills of all other classes only affect an area around the hero, so there is nothing to aim at.
inline bool NeedsTarget(config::SkillClassEnum skill) {
  using enum config::SkillClassEnum;
  return std::ranges::count(std::array{LeapEnd, DashEnd, MeleeInstant, MeleeAura, RangeInstant, RangeAura}, skill) > 0;
}

}  // namespace tables
