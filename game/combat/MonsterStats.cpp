#include "game/combat/MonsterStats.h"

#include <algorithm>

namespace combat {

// The tables of monsters give composite parameters as fractions: a critical strike chance of 0.05 is 5%. From 1 on, a
// value is an amount, like that of a hero. How much of it counts as 100% depends on the level of the location, not on
// the monster's own.
float MonsterStats::FractionOfFullValue(const Parameter& parameter, int) const {
  const float value = Flat(parameter.type);
  const bool isFraction = value < 1;
  if (isFraction) return value;
  return CreatureStats::FractionOfFullValue(parameter, std::max(locationLevel, 1));
}

// A base damage would replace the damage that follows from the stats, but no basic attack in the tables has one.
float MonsterStats::AttackDamageWithoutCrit(const Payload& payload, float duration) const {
  return payload.baseDamage > 0 ? payload.baseDamage : CreatureStats::AttackDamageWithoutCrit(payload, duration);
}

}  // namespace combat
