#include "game/creatures/Health.h"

#include <algorithm>

#include "game/app/Game.h"
#include "game/combat/Creature.h"
#include "game/creatures/BaseCreature.h"
#include "game/creatures/CreatureSounds.h"
#include "game/creatures/hero/Player.h"

namespace creatures {

using config::ParameterEnum;

namespace {

// Takes the victim's life and plays the sounds of the hit. `attacker` may be null.
void Hurt(BaseCreature& victim, float damage, const BaseCreature* attacker) {
  victim.ChangeHealth(-damage);
  if (damage <= 0 || !attacker) return;
  victim.Sound().TakeDamage(attacker->Sound());
  if (victim.IsAlive()) victim.Sound().CryOut();  // death has a sound of its own
}

}  // namespace

float Health::CurrentHp() const {
  return creature.Parameters().CurrentLife();
}

void Health::TakeDamage(const combat::Strike& strike, foundation::IPlaceable* source, engine::Vector2 gotHitVector) {
  auto* attacker = dynamic_cast<BaseCreature*>(source);
  const combat::Creature* attackerStats = attacker ? &attacker->Parameters() : nullptr;
  const combat::Hit hit = creature.Parameters().GetDamageTaken(strike, attackerStats, creature.Random());
  const bool isHurt = hit.Damage > 0;

  // Before the damage, because an attacker can only leech the life that the creature still has.
  if (isHurt && attacker) RepayAttacker(*attacker, hit.Damage);

  Reactions& reactions = creature.Reactions();
  reactions.GotHitVector = gotHitVector;
  if (isHurt) creature.SpawnBloodParticle(gotHitVector);

  // If the creature dies of this damage, its body is thrown away from the attacker. If it dies of a burn a moment
  // later, it isn't.
  const bool isPushed = engine::LengthSquared(gotHitVector) > 0;
  if (source && isPushed) reactions.DeadlyBlowFrom = source->Position();
  Hurt(creature, hit.Damage, attacker);
  reactions.DeadlyBlowFrom.reset();

  creature.DisplayDamage(hit);
  if (CanStagger(hit.Damage)) creature.GotHit(*strike.Payload);
}

// Reflects a part of the damage, and heals an attacker that leeches life.
void Health::RepayAttacker(BaseCreature& attacker, float damage) {
  const float reflection = creature.Parameters().Result(ParameterEnum::Reflection);
  if (reflection > 0) Hurt(attacker, damage * reflection, &creature);
  attacker.ChangeHealth(attacker.Parameters().LifeLeach() * std::min(damage, CurrentHp()));
}

bool Health::CanStagger(float damage) const {
  if (creature.IsStunned()) return true;  // even if the hit misses

  const bool isHero = &creature == creature.Game().Player();
  const combat::Attack* attack = creature.Attacker().CurrentAttack();
  const bool isInterruptible = !attack || attack->IsInterruptible;
  return damage > 0 && isInterruptible && !isHero;
}

void Health::Change(float delta) {
  combat::Creature& stats = creature.Parameters();
  if (!creature.IsAlive() || delta == 0 || stats.Invulnerable) return;
  stats.DamageTaken = std::max(0.0f, stats.DamageTaken - delta);
  if (CurrentHp() > 0) return;

  creature.Die();
  const bool hasDied = !creature.IsAlive();  // in a few states, creatures can't
  if (hasDied) creature.OnKilledByPlayer();
}

}  // namespace creatures
