/*
 * Collects damage per effect and releases each sum when its second is over. `Add` starts or
 * enlarges a sum, and `TakeDue` hands it out and resets it.
 */
#include "game/creatures/DamageOverTime.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "game/combat/SkillEffect.h"

namespace creatures {

namespace {

constexpr double interval = 1;

}  // namespace

void DamageOverTime::Add(float damage, const combat::DamageOverTimeEffect& effect) {
  const auto existing = std::ranges::find(dots, &effect, &Dot::effect);
  if (existing != dots.end())
    existing->damage += damage;
  else
    dots.push_back({&effect, effect.damageType, damage, engine::Time::Now() + interval});
}

std::vector<combat::Hit> DamageOverTime::TakeDue() {
  std::vector<combat::Hit> due;
  const double now = engine::Time::Now();
  // A sum stays for one more interval after its release. Started at 10.0, it is released at 11.0
  // and, without new damage, removed at 12.0.
  std::erase_if(dots, [&](const Dot& dot) { return dot.displayTime <= now && dot.damage == 0; });
  for (Dot& dot : dots) {
    if (dot.displayTime > now) continue;
    due.push_back({.damage = dot.damage, .damageType = dot.type});
    dot.damage = 0;
    dot.displayTime = now + interval;
  }
  return due;
}

}  // namespace creatures
