#include "game/combat/Duel.h"

#include "game/combat/HeroStats.h"
#include "game/combat/SkillEffect.h"

namespace combat {

using config::ParameterEnum;

namespace {

constexpr double fightSeconds = 12;

int Hits(const Payload& payload, float partDuration) {
  if (payload.tick <= 0) return 1;
  const bool isChannel = payload.durationType == Payload::DurationTypes::Channeling;
  return 1 + static_cast<int>((isChannel ? partDuration : payload.duration) / payload.tick);
}

// The average number of times that a hero uses a skill in a fight. The first time is right at the start.
double Uses(const HeroStats& hero, const Skill& skill) {
  const double interval = skill.cooldown * hero.GetSkillCooldownMultiplier() + skill.TotalDuration();
  return fightSeconds / interval + 0.5;
}

// Some skills strengthen the basic attacks for a while. That is worth as much as more time for these attacks: with 2.5
// times the damage for 4 s, the hero gains 6 s.
double SecondsGained(const Skill& skill) {
  double seconds = 0;
  for (const AttackPart& part : skill.parts) {
    for (const Payload& payload : part.payloads) {
      for (const auto& effect : payload.sideEffects) {
        const auto* change = dynamic_cast<const ParameterEffect*>(effect.get());
        if (!change || !change->isSelf) continue;
        const bool strengthensAttacks =
            change->type == ParameterEnum::DamagePerSecond || change->type == ParameterEnum::AttackSpeed;
        if (strengthensAttacks) seconds += (change->amount - 1) * change->duration;
      }
    }
  }
  return seconds;
}

// The average factor for all damage, whatever its type.
double DamageFactor(const HeroStats& target, const HeroStats& attacker) {
  using enum ParameterEnum;
  const double criticalHits = attacker.Result(CriticalStrikeChance) * (1 - target.Result(Resilience));
  const double misses = target.Result(Evasion) * (1 - attacker.Result(Accuracy));
  return (1 + criticalHits * attacker.Result(CriticalStrikeMultiplier)) * (1 - misses) * (1 - target.Result(Armour));
}

}  // namespace

double SkillDamage(const HeroStats& hero, const Skill& skill) {
  double damage = 0;
  for (const AttackPart& part : skill.parts) {
    for (const Payload& payload : part.payloads) {
      if (!payload.isNoDamage) damage += hero.GetSkillDamage(payload.baseDamage) * Hits(payload, part.duration);
    }
  }
  return damage;
}

double SecondsToDefeat(const HeroStats& target, const HeroStats& attacker) {
  double skillDamage = 0;
  double attackSeconds = fightSeconds;
  for (const auto& skill : attacker.skills) {
    const double uses = Uses(attacker, *skill);
    skillDamage += uses * SkillDamage(attacker, *skill);
    attackSeconds += uses * (SecondsGained(*skill) - skill->TotalDuration());
  }
  const double attackDamage = attackSeconds * attacker.GetDamagePerSecond() * attacker.GetAttackSpeedMultiplier();

  // The damage of basic attacks is physical, and that of skills elemental.
  const double damage =
      DamageFactor(target, attacker) * (attackDamage * (1 - target.Result(ParameterEnum::PhysicalResistance)) +
                                        skillDamage * (1 - target.Result(ParameterEnum::MagicResistance)));
  const double life = target.MaximumLife() + fightSeconds * target.LifeRegeneration();
  return fightSeconds * life / damage;
}

}  // namespace combat
