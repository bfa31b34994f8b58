/*
 * Makes an area hit again and again while it moves with the flight code of its base class. Each
 * tick hits those inside, then compares them with the targets of the last tick to start or stop
 * the effect held on them. The constant kind adds its own reasons to end, and a sound loop.
 */
#include "game/combat/flight/SpawnedContinuousPayload.h"

#include <algorithm>

#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/creatures/BaseCreature.h"
#include "game/creatures/Targets.h"
#include "game/presentation/effects/ParticlesManager.h"
#include "game/presentation/sound/MusicManager.h"

namespace combat {

using presentation::MusicManager;
using presentation::ParticlesManager;
using world::ITargetable;

SpawnedContinuousPayload::~SpawnedContinuousPayload() {
  StopOn(touched);
}

void SpawnedContinuousPayload::Step() {
  const creatures::BaseCreature* sender = strike->execution->Sender.Get();
  // nextTick starts at 0, so the first tick does not wait. It comes before the base step, so it
  // hits where the area stood after the last move.
  if (sender && sender->IsAlive() && room && engine::Time::Now() > nextTick) Tick();
  SpawnedProjectilePayload::Step();
}

void SpawnedContinuousPayload::Tick() {
  nextTick = engine::Time::Now() + Definition().Tick;
  const Area::Targets hit =
      Hit(area.GetTargetsInside(creatures::GetPossibleTargets(Sender(), *strike->execution->Attack)));
  // If the last tick touched A and B and this one B and C, only A stays in gone and loses its
  // effect.
  Touched gone = std::exchange(touched, Touched(hit.begin(), hit.end()));
  std::erase_if(gone, [&](const auto& one) { return std::ranges::find(touched, one) != touched.end(); });
  for (ITargetable* one : hit) ShowOn(*one);
  StopOn(gone);
}

void SpawnedContinuousPayload::ShowOn(ITargetable& one) const {
  app::Session<ParticlesManager>().SpawnParticleOnContinuousPayload(
      Sender().Owner(), one.Transform(), Definition().TargetContinuousVisualEffect,
      engine::Rotation::Look(room->DirLocalToWorld(area.Direction())));
}

void SpawnedContinuousPayload::StopOn(const Touched& gone) const {
  const creatures::BaseCreature* sender = strike->execution->Sender.Get();
  if (!sender) return;
  for (const auto& one : gone) {
    if (one) app::Session<ParticlesManager>().StopEffectOn(one->Transform(), Definition().TargetContinuousVisualEffect);
  }
}

// Keeps the skill's sound loop playing, because the end of the cast stops it when the aura has only just begun.
void SpawnedConstantPayload::Step() {
  SpawnedContinuousPayload::Step();
  // Target() is null both for an aura launched without a bearer and for one whose bearer has
  // vanished; hasBearer tells them apart.
  const bool hasFallen = hasBearer && !(Target() && Target()->IsAvailable());
  if (hasFallen || engine::Time::Now() > spawnedTime + Definition().Duration) End();
  const auto* skill = dynamic_cast<const PlayerSkill*>(strike->execution->Attack.get());
  if (!skill) return;
  IsOver() ? MusicManager::StopSkillChanneling(skill->SfxID) : MusicManager::PlaySkillChanneling(skill->SfxID);
}

}  // namespace combat
