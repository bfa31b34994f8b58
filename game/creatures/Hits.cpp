#include "game/creatures/Hits.h"

#include <algorithm>

#include "game/combat/Creature.h"
#include "game/creatures/BaseCreature.h"
#include "game/creatures/CreatureSounds.h"

namespace creatures {

namespace {

// Takes life from the victim, and plays the sounds of the hit. `attacker` may be null.
void Hurt(BaseCreature& victim, float damage, const BaseCreature* attacker) {
  victim.ChangeHealth(-damage);
  if (damage <= 0 || !attacker) return;
  victim.Sound().TakeDamage(attacker->Sound());
  if (victim.IsAlive()) victim.Sound().CryOut();  // death has a sound of its own
}

// The victim may reflect a part of the damage, and the attacker may leech life.
void RepayAttacker(BaseCreature& attacker, BaseCreature& victim, float damage) {
  const float reflection = victim.Parameters().Result(config::ParameterEnum::Reflection);
  if (reflection > 0) Hurt(attacker, damage * reflection, &victim);
  attacker.ChangeHealth(attacker.Parameters().LifeLeach() * std::min(damage, victim.Parameters().CurrentLife()));
}

bool CanStagger(BaseCreature& victim, float damage) {
  // Stunned creatures can't stand firm. Even a hit without damage makes them stagger.
  if (victim.IsInStunState()) return true;

  const combat::Attack* attack = victim.Attacker().CurrentAttack();
  const bool isInterruptible = !attack || attack->IsInterruptible;
  return damage > 0 && isInterruptible && victim.Style().staggers;
}

}  // namespace

void TakeHit(BaseCreature& creature, const combat::Strike& strike, foundation::IPlaceable* source,
             engine::Vector2 push) {
  // Armour and evasion reduce the damage, possibly to 0.
  auto* attacker = dynamic_cast<BaseCreature*>(source);
  const combat::Creature* attackerStats = attacker ? &attacker->Parameters() : nullptr;
  const combat::Hit hit = creature.Parameters().GetDamageTaken(strike, attackerStats, creature.Random());

  // The attacker comes first, because they can only leech life that the creature still has.
  if (hit.Damage > 0 && attacker) RepayAttacker(*attacker, creature, hit.Damage);
  if (hit.Damage > 0) creature.SpawnBloodParticle(push);

  // If this hit kills the creature, its body is thrown away from the attacker. If it dies of a burn a moment later, it
  // just falls.
  Reactions& reactions = creature.Reactions();
  const bool isPushed = engine::LengthSquared(push) > 0;
  if (source && isPushed) reactions.DeadlyBlowFrom = source->Position();
  Hurt(creature, hit.Damage, attacker);
  reactions.DeadlyBlowFrom.reset();
  creature.DisplayDamage(hit);

  reactions.GotHitVector = push;
  if (CanStagger(creature, hit.Damage)) creature.Stagger(*strike.Payload);
}

}  // namespace creatures
