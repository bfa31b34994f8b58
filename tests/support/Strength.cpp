/*
 * Rates a hero as the product of offence and defence, so ten percent more of either raises the
 * result equally.
 */
#include "tests/support/Strength.h"

#include "game/combat/Duel.h"
#include "game/combat/HeroStats.h"

using config::ParameterEnum;

namespace {

double Offence(const combat::HeroStats& hero) {
  double skills = 0, timeOnSkills = 0;
  for (const auto& skill : hero.skills) {
    // A cooldown of 8 and a duration of 2 give one use in 10 seconds, which leaves 0.8 of the time
    // for attacks.
    const double interval = skill->cooldown * hero.GetSkillCooldownMultiplier() + skill->TotalDuration();
    skills += SkillDamage(hero, *skill) / interval;
    timeOnSkills += skill->TotalDuration() / interval;
  }
  const double attacks = hero.GetDamagePerSecond() * hero.GetAttackSpeedMultiplier() * (1 - timeOnSkills);
  // A chance of 0.2 with a multiplier of 0.5 adds a tenth.
  return (attacks + skills) *
         (1 + hero.Result(ParameterEnum::CriticalStrikeChance) * hero.Result(ParameterEnum::CriticalStrikeMultiplier));
}

double Defence(const combat::HeroStats& hero) {
  constexpr double fightSeconds = 20;
  constexpr double magic = .25;  // fraction of the enemy's damage
  const double resistance = magic * hero.Result(ParameterEnum::MagicResistance) +
                            (1 - magic) * hero.Result(ParameterEnum::PhysicalResistance);
  // Reductions multiply: armour and evasion of 0.5 each let a quarter through, so 1000 life counts
  // as 4000.
  const double taken =
      (1 - hero.Result(ParameterEnum::Armour)) * (1 - hero.Result(ParameterEnum::Evasion)) * (1 - resistance);
  return (hero.MaximumLife() + fightSeconds * hero.LifeRegeneration()) / taken;
}

}  // namespace

double Strength(const combat::HeroStats& hero) {
  return Offence(hero) * Defence(hero);
}
