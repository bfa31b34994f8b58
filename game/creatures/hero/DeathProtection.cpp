/*
 * Turns a requested change of life into the one to apply. The share stored when the run is covered
 * serves twice: fatal hits leave that much life, and uncovering restores the hero to it.
 */
#include "game/creatures/hero/DeathProtection.h"

#include "game/app/App.h"
#include "game/app/Gates.h"
#include "game/creatures/hero/HeroBody.h"

namespace creatures {

float DeathProtection::Limit(float change) const {
  const bool isDamage = change < 0;
  if (!isDamage) return change;
  if (hero.IsBetweenRooms()) return 0;

  const float life = hero.Stats().CurrentLife();
  const bool isFatal = life + change <= 0;
  if (!isFatal) return change;
  constexpr float tutorialLife = 10;
  const bool isInTutorial = !app::App::Service<app::Gates>().IsOpen(app::Feature::Death);
  if (isInTutorial) return tutorialLife - life;
  // Can be positive: if the run was covered at 50 of 100 life and the hero now has 30, a hit of 40
  // becomes +20.
  return shareWhenCovered ? LifeLostWhileCovered() : change;
}

float DeathProtection::LifeLostWhileCovered() const {
  return *shareWhenCovered * hero.Stats().MaximumLife() - hero.Stats().CurrentLife();
}

void DeathProtection::CoverRun() {
  const float life = hero.Stats().CurrentLife();
  if (life > 0) shareWhenCovered = life / hero.Stats().MaximumLife();  // a dead hero needs no protection
}

void DeathProtection::UncoverRun() {
  if (!shareWhenCovered) return;
  const float lost = LifeLostWhileCovered();
  if (lost > 0) hero.ChangeHealth(lost);
  shareWhenCovered.reset();
}

}  // namespace creatures
