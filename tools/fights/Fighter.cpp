#include "tools/fights/Fighter.h"

#include <algorithm>

namespace fights {

using combat::Payload;

namespace {

constexpr size_t inReach = 3;  // how many monsters of a pack are hit by an area attack

size_t TargetsOf(const Payload& payload) {
  if (payload.IsSpreading) return 1 + static_cast<size_t>(payload.SpreadingChainLength);
  return dynamic_cast<const combat::PointArea*>(payload.Area.get()) ? 1 : inReach;
}

bool IsLasting(const Payload& payload) {
  return payload.DurationType == Payload::DurationTypes::Constant ||
         payload.DurationType == Payload::DurationTypes::Channeling;
}

}  // namespace

Fighter::Fighter(std::shared_ptr<combat::Creature> numbers, engine::Random& random)
    : numbers(std::move(numbers)), random(random) {
  for (const auto& skill : this->numbers->Skills) skills.push_back({skill, skill->InitialCooldown});
}

void Fighter::Act(double now, float step, const Side& foes) {
  Endure(now, step);
  for (const Aura& aura : auras) {
    if (aura.next <= now) Strike(now, *aura.strike, foes);
  }
  for (Aura& aura : auras) {
    if (aura.next <= now) aura.next += aura.strike->Payload->Tick;
  }
  std::erase_if(auras, [&](const Aura& aura) { return aura.end <= now; });
  if (!IsAlive() || now < stunnedUntil) return;

  if (!execution) Choose(now);
  const auto& parts = execution->Attack->Parts;
  if (passed == 0) Launch(now, parts[part], foes);
  passed += step * numbers->GetAttackSpeedMultiplier();
  if (passed < parts[part].Duration) return;
  passed = 0;
  if (++part == parts.size()) execution = nullptr;
}

// Applies active effects and regeneration.
void Fighter::Endure(double now, float step) {
  for (const Lasting& lasting : effects) {
    if (const auto* dot = dynamic_cast<const combat::DamageOverTimeEffect*>(lasting.effect.get()))
      Lose(dot->DamagePerSecond() * step);
    if (lasting.end <= now) numbers->RemoveEffect(*lasting.effect);
  }
  std::erase_if(effects, [&](const Lasting& lasting) { return lasting.end <= now; });
  if (IsAlive()) numbers->DamageTaken = std::max(0.0f, numbers->DamageTaken - numbers->LifeRegeneration() * step);
}

void Fighter::Choose(double now) {
  std::shared_ptr<const combat::Attack> chosen;
  for (Cooling& skill : skills) {
    if (skill.readyAt > now) continue;
    chosen = skill.skill;
    skill.readyAt = now + skill.skill->TotalDuration() + skill.skill->Cooldown * numbers->GetSkillCooldownMultiplier();
    break;
  }
  const bool isSkill = chosen != nullptr;
  if (!isSkill) chosen = numbers->Attacks[static_cast<size_t>(random.Next(static_cast<int>(numbers->Attacks.size())))];

  execution = std::make_shared<combat::AttackExecution>(chosen, nullptr);
  part = 0;
  passed = 0;
  if (isSkill)
    numbers->SetSkillDamage(execution->Strikes, chosen->TotalDuration(), random);
  else
    numbers->SetAttackDamage(execution->Strikes.front(), chosen->TotalDuration(), random);
}

void Fighter::Launch(double now, const combat::AttackPart& launched, const Side& foes) {
  for (const Payload& payload : launched.Payloads) {
    const auto strike = combat::StrikeOf(execution, payload);
    const bool isChannel = payload.DurationType == Payload::DurationTypes::Channeling;
    if (IsLasting(payload))
      auras.push_back({strike, now + (isChannel ? launched.Duration : payload.Duration), now});
    else
      Strike(now, *strike, foes);
  }
}

void Fighter::Strike(double now, const combat::Strike& strike, const Side& foes) {
  const Payload& payload = *strike.Payload;
  for (const auto& effect : payload.SideEffects) {
    if (effect->IsSelf) Take(effect, now);
  }
  size_t left = TargetsOf(payload);
  for (Fighter* foe : foes) {
    if (!foe->IsAlive()) continue;
    if (left-- == 0) return;
    const combat::Hit hit =
        payload.IsNoDamage ? combat::Hit{} : foe->numbers->GetDamageTaken(strike, numbers.get(), random);
    foe->Lose(hit.Damage);
    numbers->DamageTaken = std::max(0.0f, numbers->DamageTaken - hit.Damage * numbers->LifeLeach());
    for (const auto& effect : payload.SideEffects) {
      if (!effect->IsSelf) foe->Take(effect, now);
    }
  }
}

// An effect that is already active starts over instead of being added again.
void Fighter::Take(std::shared_ptr<const combat::SkillEffect> effect, double now) {
  if (const auto* push = dynamic_cast<const combat::KnockbackEffect*>(effect.get())) {
    stunnedUntil = std::max(stunnedUntil, now + push->StunDuration);
    return;
  }
  if (dynamic_cast<const combat::StunEffect*>(effect.get())) {
    stunnedUntil = std::max(stunnedUntil, now + effect->Duration);
    return;
  }
  const auto known = std::ranges::find(effects, effect, &Lasting::effect);
  const double end = now + effect->Duration;
  if (known != effects.end()) {
    known->end = end;
    return;
  }
  numbers->AddEffect(effect);
  effects.push_back({std::move(effect), end});
}

}  // namespace fights
