#include "game/combat/Duel.h"

#include "game/combat/HeroStats.h"
#include "game/combat/SkillEffect.h"

namespace combat {

using config::ParameterEnum;

// One use of a skill

// Returns how often the payload hits a target: when it is launched and, if it lasts longer, again on each tick. Some
// hit nobody twice.
static int Hits(const Payload& payload, const AttackPart& part) {
  const bool hitsOnce = payload.tick <= 0 || payload.isUniqueTargeting;
  if (hitsOnce) return 1;
  const bool endsWithPart = payload.durationType == Payload::DurationTypes::Channeling;
  const float duration = endsWithPart ? part.duration : payload.duration;
  return 1 + static_cast<int>(duration / payload.tick);
}

double SkillDamage(const HeroStats& hero, const Skill& skill) {
  double damage = 0;
  for (const AttackPart& part : skill.parts) {
    for (const Payload& payload : part.payloads) {
      if (!payload.isNoDamage) damage += hero.GetSkillDamage(payload.baseDamage) * Hits(payload, part);
    }
  }
  return damage;
}

// The duel

namespace {

constexpr double fightSeconds = 12;  // for which the damage is added up

// Returns how often a hero uses a skill in the fight, on average.
double Uses(const HeroStats& hero, const Skill& skill) {
  const double interval = skill.cooldown * hero.GetSkillCooldownMultiplier() + skill.TotalDuration();
  // The first use is at the start of the fight, so there is one more use than whole intervals. On average, that is half
  // a use more than the result of the division.
  return fightSeconds / interval + 0.5;
}

// Some skills strengthen the basic attacks for a while. That is worth as much as more time for these attacks. Example:
// with 2.5 times the damage for 4 s, the hero does as much as in 10 s otherwise, so they gain 6 s.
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

// Returns by what the damage is multiplied on average, whatever its type.
double DamageFactor(const HeroStats& target, const HeroStats& attacker) {
  using enum ParameterEnum;
  const double critChance = attacker.Result(CriticalStrikeChance) * (1 - target.Result(Resilience));
  const double critBonus = attacker.Result(CriticalStrikeMultiplier);  // 0.5 means 150 % of the damage
  const double missChance = target.Result(Evasion) * (1 - attacker.Result(Accuracy));
  return (1 + critChance * critBonus) * (1 - missChance) * (1 - target.Result(Armour));
}

}  // namespace

double SecondsToDefeat(const HeroStats& target, const HeroStats& attacker) {
  // What the attacker does in the fight
  double skillDamage = 0;
  double attackSeconds = fightSeconds;  // in which they use basic attacks
  for (const auto& skill : attacker.skills) {
    const double uses = Uses(attacker, *skill);
    skillDamage += uses * SkillDamage(attacker, *skill);
    const double secondsLost = skill->TotalDuration();  // because nobody can attack while they use a skill
    attackSeconds += uses * (SecondsGained(*skill) - secondsLost);
  }
  const double attackDamage = attackSeconds * attacker.GetDamagePerSecond() * attacker.GetAttackSpeedMultiplier();

  // What gets through to the target. The damage of basic attacks is physical, and that of skills elemental.
  const double physical = attackDamage * (1 - target.Result(ParameterEnum::PhysicalResistance));
  const double elemental = skillDamage * (1 - target.Result(ParameterEnum::MagicResistance));
  const double damage = DamageFactor(target, attacker) * (physical + elemental);

  const double life = target.MaximumLife() + fightSeconds * target.LifeRegeneration();
  return fightSeconds * life / damage;
}

}  // namespace combat
