/*
 * Keeps a list of effects with their end times, and keeps the creature's stats, sounds and
 * particles in step with it. `Apply` adds an entry or renews it, and `Resolve` goes through the
 * list every frame, removing what has ended and dealing damage over time for the rest. Buffs are
 * added to the stats once per entry and taken out again in `RemoveAt`.
 */
#include "game/creatures/AppliedEffects.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "game/app/Session.h"
#include "game/combat/CreatureStats.h"
#include "game/config/AttackDefinitions.h"
#include "game/creatures/BaseCreature.h"
#include "game/presentation/effects/ParticlesManager.h"
#include "game/presentation/sound/GameSounds.h"

namespace creatures {

using presentation::ParticlesManager;

namespace {

bool IsBuff(const combat::SkillEffect& effect) {
  return dynamic_cast<const combat::BuffEffect*>(&effect) != nullptr;
}

}  // namespace

void AppliedEffects::Apply(std::shared_ptr<const combat::SkillEffect> effect, float duration) {
  const double end = engine::Time::Now() + duration;
  const auto existing = std::ranges::find(applied, effect, &Applied::effect);
  if (existing != applied.end()) {
    // The new end replaces the old one even if it is earlier: with 5 seconds left, reapplying for
    // 3 leaves 3. Stats and sound are left alone, so a buff doesn't stack with itself.
    existing->end = end;
  } else {
    applied.push_back({effect, end});
    if (IsBuff(*effect)) creature.Stats().AddEffect(effect);
    presentation::GameSounds::PlayEffect(effect->sfxID, creature.Owner());
  }
  // A buff's visuals are spawned by the attack that applies it.
  if (!IsBuff(*effect) && effect->visuals) Show(effect->visuals->targetEffects.hold, duration);
}

void AppliedEffects::Show(const std::string& visualEffect, float duration) {
  if (visualEffect.empty()) return;
  auto& particles = app::Session<ParticlesManager>();
  if (particles.HasEffect(creature.Owner(), visualEffect))
    particles.UpdateEffectEndTime(creature.Owner(), visualEffect, engine::Time::Now() + duration);
  else
    particles.PlayOn(creature.Owner(), visualEffect, duration, creature.HeightedScale());
}

void AppliedEffects::RemoveAt(size_t index) {
  // A copy of the pointer, not a reference: `erase` destroys the entry, and the effect is still
  // needed for the stats and the sound.
  const auto effect = applied[index].effect;
  applied.erase(applied.begin() + static_cast<ptrdiff_t>(index));
  if (IsBuff(*effect)) creature.Stats().RemoveEffect(*effect);
  presentation::GameSounds::StopEffect(effect->sfxID, creature.Owner());
}

void AppliedEffects::Remove(const combat::SkillEffect& effect) {
  for (size_t i = applied.size(); i-- > 0;) {
    if (applied[i].effect.get() == &effect) RemoveAt(i);
  }
}

void AppliedEffects::RemoveAll() {
  applied.clear();
  creature.Stats().RemoveAllEffects();
  presentation::GameSounds::StopAllEffectsOn(creature.Owner());
  app::Session<ParticlesManager>().StopAllEffectsOn(creature.Owner(), true);  // immediately
}

// If an effect kills the creature, the list stays as it is until the body returns to its pool or is revived.
void AppliedEffects::Resolve() {
  // Goes backwards because `RemoveAt` moves later entries forward. Those have been visited
  // already, so none is skipped.
  for (size_t i = applied.size(); i-- > 0;) {
    if (applied[i].end <= engine::Time::Now()) {
      RemoveAt(i);
    } else if (const auto* dot = dynamic_cast<const combat::DamageOverTimeEffect*>(applied[i].effect.get())) {
      creature.TakeDamageFromDotTick(*dot);
    }
  }
}

bool AppliedEffects::Has(const combat::SkillEffect& effect) const {
  // Compares addresses, so an equal effect in another object doesn't count.
  return std::ranges::find(applied, &effect, [](auto& entry) { return entry.effect.get(); }) != applied.end();
}

}  // namespace creatures
