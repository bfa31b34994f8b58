/*
 * Heals a creature with a timed effect and its particles, and starts the wait for the next drink.
 */
#include "game/creatures/Potion.h"

#include "engine/core/Time.h"
#include "game/app/Session.h"
#include "game/combat/SkillEffect.h"
#include "game/config/AttackDefinitions.h"
#include "game/config/Tables.h"
#include "game/creatures/BaseCreature.h"
#include "game/creatures/CreatureSounds.h"
#include "game/presentation/effects/ParticlesManager.h"

namespace creatures {

float Potion::TimeLeft() const {
  // After a drink at 50 s, refillTime is 60: at 53 s this returns 7, at 61 s -1.
  return static_cast<float>(refillTime - engine::Time::Now());
}

// Doesn't check IsReady, so that is up to the caller.
void Potion::Drink() {
  const auto& visuals = app::App::Service<config::Tables>().playerAttacks.resources.At("effect_common_useheal");
  auto effect = combat::Healing();
  effect->visuals = &visuals;
  // Has to come before ApplyBuff, which takes the effect away.
  app::Session<presentation::ParticlesManager>().PlayOn(creature.Owner(), visuals.casterEffects.cast, effect->duration,
                                                        creature.HeightedScale());
  creature.ApplyBuff(std::move(effect));
  creature.Sound().DrinkPotion();
  refillTime = engine::Time::Now() + cooldown;
}

}  // namespace creatures
