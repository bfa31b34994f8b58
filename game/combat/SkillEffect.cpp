#include "game/combat/SkillEffect.h"

#include "game/creatures/BaseCreature.h"

namespace combat {

void BuffEffect::Apply(creatures::BaseCreature& target, engine::Vector2) const {
  target.ApplyBuff(Shared(*this));
}

void DamageOverTimeEffect::Apply(creatures::BaseCreature& target, engine::Vector2) const {
  target.TakeDamageOverTime(Shared(*this));
}

void StunEffect::Apply(creatures::BaseCreature& target, engine::Vector2) const {
  target.Stun(Shared(*this));
}

void KnockbackEffect::Apply(creatures::BaseCreature& target, engine::Vector2 direction) const {
  target.Knockback(Shared(*this), direction);
}

}  // namespace combat
