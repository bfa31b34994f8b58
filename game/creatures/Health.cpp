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

  // First, because an attacker can only leech the life that the creature still has.
  if (hit.Damage > 0 && attacker) RepayAttacker(*attacker, hit.Damage);

  Reactions& reactions = creature.Reactions();
  reactions.GotHitVector = gotHitVector;
  if (hit.Damage > 0) creature.SpawnBloodParticle(gotHitVector);

  // If this hit kills the creature, its body is thrown away from the attacker.
  const bool isPushed = engine::LengthSquared(gotHitVector) > 0;
  if (source && isPushed) reactions.DeadlyBlowFrom = source->Position();
  Hurt(creature, hit.Damage, attacker);
  reactions.DeadlyBlowFrom.reset();

  creature.DisplayDamage(hit);
  if (Staggers(hit.Damage)) creature.GotHit(*strike.Payload);
}

// Reflects a part of the damage, and heals an attacker that leeches life.
void Health::RepayAttacker(BaseCreature& attacker, float damage) {
  const float reflection = creature.Parameters().Result(ParameterEnum::Reflection);
  if (reflection > 0) Hurt(attacker, damage * reflection, &creature);
  attacker.ChangeHealth(attacker.Parameters().LifeLeach() * std::min(damage, CurrentHp()));
}

bool Health::Staggers(float damage) const {
  if (creature.IsStunned()) return true;
  const bool isHero = &creature == creature.Game().Player();
  if (damage <= 0 || isHero) return false;
  const combat::Attack* attack = creature.Attacker().CurrentAttack();
  return !attack || attack->IsInterruptible;
}

void Health::Change(float delta) {
  combat::Creature& stats = creature.Parameters();
  if (!creature.IsAlive() || delta == 0 || stats.Invulnerable) return;
  const bool isUnhurt = stats.DamageTaken == 0;
  if (delta > 0 && isUnhurt) return;

  stats.DamageTaken = std::max(0.0f, stats.DamageTaken - delta);
  if (CurrentHp() > 0) return;
  creature.Die();
  // In a few states, creatures can't die. They carry on without life.
  if (!creature.IsAlive()) creature.OnKilledByPlayer();
}

}  // namespace creatures
