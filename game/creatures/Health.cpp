#include "game/creatures/Health.h"

#include <algorithm>

#include "game/combat/Creature.h"
#include "game/creatures/BaseCreature.h"
#include "game/creatures/CreatureSounds.h"

namespace creatures {

using config::ParameterEnum;

// Takes life from the victim, and plays the sounds of the hit. `attacker` may be null.
static void Hurt(BaseCreature& victim, float damage, const BaseCreature* attacker) {
  victim.ChangeHealth(-damage);
  if (damage <= 0 || !attacker) return;
  victim.Sound().TakeDamage(attacker->Sound());
  if (victim.IsAlive()) victim.Sound().CryOut();  // death has a sound of its own
}

float Health::CurrentHp() const {
  return creature.Parameters().CurrentLife();
}

void Health::Change(float delta) {
  combat::Creature& stats = creature.Parameters();
  if (!creature.IsAlive() || delta == 0 || stats.Invulnerable) return;
  stats.DamageTaken = std::max(0.0f, stats.DamageTaken - delta);
  if (CurrentHp() > 0) return;

  creature.Die();
  const bool hasDied = !creature.IsAlive();  // in a few states, creatures can't
  if (hasDied) creature.OnKilled();
}

void Health::TakeDamage(const combat::Strike& strike, foundation::IPlaceable* source, engine::Vector2 push) {
  // Armour and evasion reduce the damage, possibly to 0.
  auto* attacker = dynamic_cast<BaseCreature*>(source);
  const combat::Creature* attackerStats = attacker ? &attacker->Parameters() : nullptr;
  const combat::Hit hit = creature.Parameters().GetDamageTaken(strike, attackerStats, creature.Random());

  // The attacker comes first, because they can only leech life that the creature still has.
  if (hit.Damage > 0 && attacker) RepayAttacker(*attacker, hit.Damage);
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
  if (CanStagger(hit.Damage)) creature.Stagger(*strike.Payload);
}

// The creature may reflect a part of the damage, and the attacker may leech life.
void Health::RepayAttacker(BaseCreature& attacker, float damage) {
  const float reflection = creature.Parameters().Result(ParameterEnum::Reflection);
  if (reflection > 0) Hurt(attacker, damage * reflection, &creature);
  attacker.ChangeHealth(attacker.Parameters().LifeLeach() * std::min(damage, CurrentHp()));
}

bool Health::CanStagger(float damage) const {
  // Stunned creatures can't stand firm. Even a hit without damage makes them stagger.
  if (creature.IsInStunState()) return true;

  const combat::Attack* attack = creature.Attacker().CurrentAttack();
  const bool isInterruptible = !attack || attack->IsInterruptible;
  return damage > 0 && isInterruptible && creature.Style().staggers;
}

}  // namespace creatures
