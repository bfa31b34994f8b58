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

void Hurt(BaseCreature& creature, float damage, const BaseCreature* attacker) {
  creature.ChangeHealth(-damage);
  if (damage <= 0 || !attacker) return;
  creature.Sound().TakeDamage(attacker->Sound());
  if (creature.IsAlive()) creature.Sound().CryOut();  // a dying creature has already played its last cry
}

}  // namespace

float Health::CurrentHp() const {
  return creature.Parameters().CurrentLife();
}

void Health::TakeDamage(const combat::Strike& strike, foundation::IPlaceable* source, engine::Vector2 gotHitVector) {
  const combat::Creature& stats = creature.Parameters();
  auto* attacker = dynamic_cast<BaseCreature*>(source);
  const combat::Hit hit = stats.GetDamageTaken(strike, attacker ? &attacker->Parameters() : nullptr, creature.Random());

  if (hit.Damage > 0 && attacker) {
    const float reflection = stats.Result(ParameterEnum::Reflection);
    if (reflection > 0) Hurt(*attacker, hit.Damage * reflection, &creature);
    attacker->ChangeHealth(attacker->Parameters().LifeLeach() * std::min(hit.Damage, CurrentHp()));
  }

  Reactions& reactions = creature.Reactions();
  reactions.GotHitVector = gotHitVector;
  if (hit.Damage > 0) creature.SpawnBloodParticle(gotHitVector);
  if (source && engine::LengthSquared(gotHitVector) > 0) reactions.DeadlyBlowFrom = source->Position();
  Hurt(creature, hit.Damage, attacker);
  reactions.DeadlyBlowFrom.reset();
  creature.DisplayDamage(hit);

  const combat::Attack* attack = creature.Attacker().CurrentSkill();
  const bool isInterruptible = (!attack || attack->IsInterruptible) && &creature != creature.Game().Player();
  if (creature.IsStunned() || (hit.Damage > 0 && isInterruptible)) creature.GotHit(*strike.Payload);
}

void Health::Change(float delta) {
  combat::Creature& stats = creature.Parameters();
  if (!creature.IsAlive() || delta == 0 || stats.Invulnerable) return;
  if (delta > 0 && stats.DamageTaken == 0) return;
  stats.DamageTaken = std::max(0.0f, stats.DamageTaken - delta);
  if (CurrentHp() > 0) return;

  creature.Die();
  if (!creature.IsAlive()) creature.OnKilledByPlayer();  // in a few states, creatures can't die
}

}  // namespace creatures
