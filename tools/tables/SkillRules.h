#pragma once
#include <algorithm>
#include <array>

#include "game/config/SkillClass.h"

namespace tables {

// Seconds between two hits of a skill that lasts, as in combat::Skill.
constexpr float movementInterval = .2f, auraInterval = 1.5f;

// How many times a skill hits during its duration, each time with its full damage.
inline int HitCount(config::SkillClassEnum skill, float duration) {
  using enum config::SkillClassEnum;
  if (skill == MeleeFreeMovement) return 1 + static_cast<int>(duration / movementInterval);
  if (skill == MeleeAura || skill == RangeAura) return 1 + static_cast<int>(duration / auraInterval);
  return 1;
}

// The hero can only use such a skill with an enemy in reach, so players don't waste it. All others are of use without
// one: they help the hero, or take them forward and away from blows.
inline bool NeedsTarget(config::SkillClassEnum skill) {
  using enum config::SkillClassEnum;
  return std::ranges::count(
             std::array{LeapEnd, DashEnd, MeleeInstant, MeleeFreeMovement, MeleeAura, RangeInstant, RangeAura}, skill) >
         0;
}

}  // namespace tables
