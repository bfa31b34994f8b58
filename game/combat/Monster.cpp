#include "game/combat/Monster.h"

#include <algorithm>

namespace combat {

// The maximum is that for the level of the location, not for the monster's own. Values below 1 don't need one: the
// tables of monsters give some parameters as fractions.
float Monster::FractionOfMaximum(const Parameter& parameter, int) const {
  const float value = Flat(parameter.Type);
  if (value < 1) return value;
  return Creature::FractionOfMaximum(parameter, std::max(LocationLevel, 1));
}

// A basic attack could have fixed damage, but none in the tables has.
float Monster::AttackDamage(const Payload& payload, float duration) const {
  return payload.BaseDamage > 0 ? payload.BaseDamage : Creature::AttackDamage(payload, duration);
}

}  // namespace combat
