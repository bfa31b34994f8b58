/*
 * Lets each kind of effect pick the ICombatant method that receives it, so that code which applies
 * effects needs only the common base type.
 */
#include "game/combat/SkillEffect.h"

#include "game/combat/ICombatant.h"

namespace combat {

void BuffEffect::Apply(ICombatant& target, engine::Vector2) const {
  // Shared throws std::bad_weak_ptr unless a shared_ptr owns the effect, so don't create effects
  // on the stack.
  target.ApplyBuff(Shared(*this));
}

// Each call makes a separate object, unlike GetBowlRoomItemEffect, which hands out a single one.
std::shared_ptr<ParameterEffect> Healing() {
  auto effect = std::make_shared<ParameterEffect>();
  effect->type = config::ParameterEnum::LifeRegeneration;
  effect->amount = 50;  // times the hero's normal regeneration
  effect->duration = 2;
  effect->isSelf = true;
  return effect;
}

void DamageOverTimeEffect::Apply(ICombatant& target, engine::Vector2) const {
  target.TakeDamageOverTime(Shared(*this));
}

void StunEffect::Apply(ICombatant& target, engine::Vector2) const {
  target.Stun(Shared(*this));
}

void KnockbackEffect::Apply(ICombatant& target, engine::Vector2 direction) const {
  target.Knockback(Shared(*this), direction);
}

}  // namespace combat
