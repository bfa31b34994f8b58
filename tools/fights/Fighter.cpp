/*
 * Lets a creature fight with its real attacks, skills and effects, but without places or movement.
 * Act must be called once per step with a time that rises: it updates effects, lets auras strike,
 * and then carries on the current attack or chooses a new one. Launch turns the payloads of an
 * attack's part into strikes at once or into auras that strike repeatedly. Strike goes through the
 * foes in their order and changes their state directly, so the order in which fighters act
 * matters.
 */
#include "tools/fights/Fighter.h"

#include <algorithm>

namespace fights {

using combat::Payload;

namespace {

constexpr size_t areaTargets = 3;  // monsters of a pack hit by an area attack

// A spreading payload hits its first target and then one for each link: a chain length of 3 makes
// 4 targets.
size_t TargetCount(const Payload& payload) {
  if (payload.IsSpreading) return 1 + static_cast<size_t>(payload.SpreadingChainLength);
  return dynamic_cast<const combat::PointArea*>(payload.Area.get()) ? 1 : areaTargets;
}

bool IsLasting(const Payload& payload) {
  return payload.DurationType == Payload::DurationTypes::Constant ||
         payload.DurationType == Payload::DurationTypes::Channeling;
}

}  // namespace

Fighter::Fighter(std::shared_ptr<combat::Creature> stats, engine::Random& random)
    : stats(std::move(stats)), random(random) {
  // Needs this->, because the parameter of the same name has been moved from. Fights start at time
  // 0, so the initial cooldown is also the time when the skill is ready.
  for (const auto& skill : this->stats->Skills) skills.push_back({skill, skill->InitialCooldown});
}

void Fighter::Act(double now, float step, const Side& foes) {
  UpdateEffects(now, step);
  for (const Aura& aura : auras) {
    if (aura.next <= now) Strike(now, *aura.strike, foes);
  }
  for (Aura& aura : auras) {
    // Counted from the time the strike was due, not from now, so that the steps don't stretch the
    // interval.
    if (aura.next <= now) aura.next += aura.strike->Payload->Tick;
  }
  // Removed only after striking, so an aura still gets a strike that is due at its end.
  std::erase_if(auras, [&](const Aura& aura) { return aura.end <= now; });
  // A stun only pauses the attack: its part and time are kept and go on afterwards. Effects and
  // auras above continue meanwhile.
  if (!IsAlive() || now < stunnedUntil) return;

  if (!execution) ChooseAttack(now);
  const auto& parts = execution->Attack->Parts;
  // A time of 0 marks the start of a part, so its payloads are launched only once.
  if (partTime == 0) Launch(now, parts[part], foes);
  partTime += step * stats->GetAttackSpeedMultiplier();
  if (partTime < parts[part].Duration) return;
  // Time beyond the duration is dropped, so a part takes whole steps: at normal speed .05 seconds
  // take two steps of 1/30.
  partTime = 0;
  if (++part == parts.size()) execution = nullptr;
}

// Applies active effects and regeneration.
void Fighter::UpdateEffects(double now, float step) {
  for (const ActiveEffect& active : effects) {
    if (const auto* dot = dynamic_cast<const combat::DamageOverTimeEffect*>(active.effect.get()))
      LoseLife(dot->DamagePerSecond() * step);
    // The stats must give up the effect too; erasing it from the list below only ends the
    // bookkeeping here.
    if (active.end <= now) stats->RemoveEffect(*active.effect);
  }
  std::erase_if(effects, [&](const ActiveEffect& active) { return active.end <= now; });
  // The dead don't regenerate, or they could come back to life. Damage taken stops at 0, which is
  // full life.
  if (IsAlive()) stats->DamageTaken = std::max(0.0f, stats->DamageTaken - stats->LifeRegeneration() * step);
}

// The first skill that is ready wins, so their order is their priority. Ordinary attacks are drawn
// at random and fill the time between skills.
void Fighter::ChooseAttack(double now) {
  std::shared_ptr<const combat::Attack> chosen;
  for (SkillCooldown& skill : skills) {
    if (skill.readyAt > now) continue;
    chosen = skill.skill;
    // The cooldown starts when the skill is over: used at 10 seconds, with a duration of 1, a
    // cooldown of 5 and a multiplier of .8, it is ready at 15.
    skill.readyAt = now + skill.skill->TotalDuration() + skill.skill->Cooldown * stats->GetSkillCooldownMultiplier();
    break;
  }
  const bool isSkill = chosen != nullptr;
  if (!isSkill) chosen = stats->Attacks[static_cast<size_t>(random.Next(static_cast<int>(stats->Attacks.size())))];

  execution = std::make_shared<combat::AttackExecution>(chosen, nullptr);
  part = 0;
  partTime = 0;
  // A skill has its damage set for all its strikes, an ordinary attack only for the first, so it
  // needs at least one.
  if (isSkill)
    stats->SetSkillDamage(execution->Strikes, chosen->TotalDuration(), random);
  else
    stats->SetAttackDamage(execution->Strikes.front(), chosen->TotalDuration(), random);
}

void Fighter::Launch(double now, const combat::AttackPart& launched, const Side& foes) {
  for (const Payload& payload : launched.Payloads) {
    const auto strike = combat::ShareStrike(execution, payload);
    const bool isChannel = payload.DurationType == Payload::DurationTypes::Channeling;
    if (IsLasting(payload))
      auras.push_back({strike, now + (isChannel ? launched.Duration : payload.Duration), now});
    else
      Strike(now, *strike, foes);
  }
}

void Fighter::Strike(double now, const combat::Strike& strike, const Side& foes) {
  const Payload& payload = *strike.Payload;
  // Effects on the attacker apply once per strike, however many foes it hits, even if none is
  // alive.
  for (const auto& effect : payload.SideEffects) {
    if (effect->IsSelf) ApplyEffect(effect, now);
  }
  size_t targetsLeft = TargetCount(payload);
  for (Fighter* foe : foes) {
    if (!foe->IsAlive()) continue;
    // Checked after skipping the dead, so they don't use up targets.
    if (targetsLeft-- == 0) return;
    const combat::Hit hit =
        payload.IsNoDamage ? combat::Hit{} : foe->stats->GetDamageTaken(strike, stats.get(), random);
    foe->LoseLife(hit.Damage);
    // Gives back a share of the damage dealt: a hit of 50 with a leach of .1 heals 5, but not
    // beyond full life.
    stats->DamageTaken = std::max(0.0f, stats->DamageTaken - hit.Damage * stats->LifeLeach());
    for (const auto& effect : payload.SideEffects) {
      if (!effect->IsSelf) foe->ApplyEffect(effect, now);
    }
  }
}

// An effect that is already active starts over instead of being added again.
void Fighter::ApplyEffect(std::shared_ptr<const combat::SkillEffect> effect, double now) {
  // Without places a knockback is only a stun. The later end counts, so a short stun doesn't cut
  // off a longer one.
  if (const auto* push = dynamic_cast<const combat::KnockbackEffect*>(effect.get())) {
    stunnedUntil = std::max(stunnedUntil, now + push->StunDuration);
    return;
  }
  if (dynamic_cast<const combat::StunEffect*>(effect.get())) {
    stunnedUntil = std::max(stunnedUntil, now + effect->Duration);
    return;
  }
  // Compared by pointer: two separate effects with equal values are both added.
  const auto existing = std::ranges::find(effects, effect, &ActiveEffect::effect);
  const double end = now + effect->Duration;
  if (existing != effects.end()) {
    existing->end = end;
    return;
  }
  stats->AddEffect(effect);
  effects.push_back({std::move(effect), end});
}

}  // namespace fights
