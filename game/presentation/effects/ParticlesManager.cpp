#include "game/presentation/effects/ParticlesManager.h"

#include <fmt/format.h>

#include <algorithm>
#include <limits>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/render/components/ModelView.h"
#include "engine/scene/Object.h"
#include "game/assets/ResourceManager.h"
#include "game/foundation/Log.h"

namespace presentation {

using engine::Object;

namespace {
constexpr double untilStopped = std::numeric_limits<double>::infinity();
constexpr const char* eliteRing = "effect/state/elite";

// Gold, violet and crimson, weak enough for the colour of the monster's role to show through.
constexpr EliteMaterial materialsForEliteMonsters[] = {
    {.tint = {1, 0.71f, 0.2f, 0.22f}, .glow = 0.3f, .rim = 2.6f},
    {.tint = {0.6f, 0.36f, 1, 0.25f}, .glow = 0.3f, .rim = 2.6f},
    {.tint = {0.89f, 0.16f, 0.2f, 0.25f}, .glow = 0.3f, .rim = 2.6f},
};

void ApplyMaterial(const Object& body, const EliteMaterial& material) {
  for (engine::ModelView* model : body.AllInSubtree<engine::ModelView>()) {
    model->tint = material.tint;
    model->glow = material.glow;
    model->rim = material.rim;
  }
}
}  // namespace

// Playing

ParticlesControl* ParticlesManager::SpawnEffectParticleOn(Object& target, const std::string& particleID, float duration,
                                                          float scale, engine::Rotation rotation) {
  if (particleID.empty()) throw std::invalid_argument("particleId parameter is null");
  if (HasEffect(target, particleID)) {
    throw std::logic_error(fmt::format("Particle with ID {} has already been spawned on target {}; duration: {}",
                                       particleID, target.Name(), duration));
  }
  ParticlesControl* particle = GetFromPool(particleID);
  if (!particle) return nullptr;

  if (particle->FollowTarget())
    particle->Init(target, rotation, scale);
  else
    particle->Init(target.Position(), rotation);
  particle->CopyColoursFrom(target);
  if (!particle->IsInstant()) effects.push_back({target, particleID, particle, engine::Time::Now() + duration});
  particle->Play();
  return particle;
}

void ParticlesManager::SpawnAttackPathParticle(Object& attacker, const std::string& particleID, bool isContinuous) {
  ParticlesControl* particle = GetFromPool(particleID);
  if (!particle) return;
  if (!particle->IsInstant() && !isContinuous) {
    LOG_WARNING("Trying to play a continuous effect on an instant part of an attack: '{}'", particleID);
    return particle->ReturnToPool();  // nobody would stop it
  }

  if (particle->FollowTarget())
    particle->Init(attacker, attacker.Rotation());
  else
    particle->Init(attacker.Position(), attacker.Rotation());
  if (!particle->IsInstant()) effects.push_back({attacker, particleID, particle, untilStopped});
  particle->Play();
}

ParticlesControl* ParticlesManager::SpawnProjectile(const std::string& particleID, engine::Vector3 position) {
  ParticlesControl* particle = GetFromPool(particleID);
  if (!particle) return nullptr;
  particle->Init(position, {});
  particle->Play();
  return particle;
}

void ParticlesManager::SpawnParticleOnPayload(Object& target, const std::string& particleID,
                                              engine::Rotation rotation) {
  ParticlesControl* particle = GetFromPool(particleID);
  if (!particle) return;
  if (!particle->IsInstant()) throw std::logic_error("Trying to use a continuous particle on an instant hit");

  if (particle->FollowTarget())
    particle->Init(target, target.Rotation());
  else
    particle->Init(target.Position(), rotation);
  particle->CopyColoursFrom(target);
  particle->Play();
}

void ParticlesManager::SpawnParticleOnContinuousPayload(Object& sender, Object& target, const std::string& particleID,
                                                        engine::Rotation rotation) {
  if (HasEffect(target, particleID)) return;
  ParticlesControl* particle = GetFromPool(particleID);
  if (!particle) return;
  if (particle->IsInstant()) throw std::logic_error("Trying to use an instant particle as a continuous one");

  // An effect that follows something begins at the sender, like a beam. It still ends when the target leaves the area.
  if (particle->FollowTarget())
    particle->Init(sender, rotation);
  else
    particle->Init(target.Position(), rotation);
  effects.push_back({target, particleID, particle, untilStopped});
  particle->Play();
}

ParticlesControl* ParticlesManager::GetFromPool(const std::string& particleID) {
  if (!resources || particleID.empty() || missing.contains(particleID)) return nullptr;
  auto* particle = resources->GetFromPool<ParticlesControl>("Prefabs/Common/" + particleID);
  if (!particle) {
    missing.insert(particleID);
    LOG_ERROR("No particles for {}", particleID);
  }
  return particle;
}

// Continuous effects

bool ParticlesManager::HasEffect(const Object& target, const std::string& particleID) const {
  return std::ranges::any_of(effects, [&](const ContinuousEffect& effect) {
    return effect.target == &target && effect.particleID == particleID;
  });
}

void ParticlesManager::UpdateEffectEndTime(const Object& target, const std::string& particleID, double endTime) {
  for (ContinuousEffect& effect : effects) {
    if (effect.target == &target && effect.particleID == particleID) effect.endTime = std::max(effect.endTime, endTime);
  }
}

void ParticlesManager::OnUpdate() {
  const double now = engine::Time::Now();
  StopEffectsIf([&](const ContinuousEffect& effect) {
    const bool isTargetGone = !effect.target;
    return isTargetGone || effect.endTime <= now;
  });
}

void ParticlesManager::StopEffectOn(const Object& target, const std::string& particleID) {
  StopEffectsIf(
      [&](const ContinuousEffect& effect) { return effect.target == &target && effect.particleID == particleID; });
}

void ParticlesManager::StopAllEffectsOn(const Object& target, bool immediately) {
  StopEffectsIf([&](const ContinuousEffect& effect) { return effect.target == &target; }, immediately);
}

template <class Condition>
void ParticlesManager::StopEffectsIf(Condition condition, bool immediately) {
  for (const ContinuousEffect& effect : effects) {
    if (!condition(effect) || !effect.particle) continue;
    if (immediately)
      effect.particle->StopImmediate();
    else
      effect.particle->Stop();
  }
  std::erase_if(effects, condition);
}

// Elites

const EliteMaterial& ParticlesManager::GetRandomEliteMonsterMaterial() {
  return materialsForEliteMonsters[engine::Random::Cosmetic().Next(std::ssize(materialsForEliteMonsters))];
}

void ParticlesManager::AddMaterialOnCreature(Object& creature, const EliteMaterial& material, float ringScale) {
  ApplyMaterial(creature, material);
  if (!HasEffect(creature, eliteRing))
    SpawnEffectParticleOn(creature, eliteRing, std::numeric_limits<float>::infinity(), ringScale);
}

void ParticlesManager::RemoveLastMaterialFromCreature(Object& creature) {
  ApplyMaterial(creature, {.tint = engine::colours::clear, .glow = 0, .rim = 1});
  StopEffectOn(creature, eliteRing);
}

}  // namespace presentation
