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

ParticlesControl* ParticlesManager::GetFromPool(const std::string& particleID) {
  if (!resources || particleID.empty() || missing.contains(particleID)) return nullptr;
  auto* particle = resources->GetFromPool<ParticlesControl>("Prefabs/Common/" + particleID);
  if (!particle) {
    missing.insert(particleID);
    LOG_ERROR("No particles for {}", particleID);
  }
  return particle;
}

void ParticlesManager::Track(Object& target, const std::string& particleID, ParticlesControl& particle,
                             double endTime) {
  effects.push_back({target, particleID, particle, endTime});
}

ParticlesControl* ParticlesManager::SpawnEffectParticleOn(Object& target, const std::string& particleID, float duration,
                                                          float scale, engine::Rotation rotation) {
  if (particleID.empty()) throw std::invalid_argument("particleId parameter is null");
  if (HasEffect(target, particleID)) {
    throw std::logic_error(fmt::format("Particle with ID {} has already been spawned on target {}; duration: {}",
                                       particleID, target.Name(), duration));
  }
  ParticlesControl* particle = GetFromPool(particleID);
  if (!particle) return nullptr;
  const bool follows = particle->FollowTarget();
  particle->Init(follows ? &target : nullptr, target.Position(), rotation, follows ? scale : 1);
  particle->CopyColoursFrom(target);
  if (!particle->IsInstant()) Track(target, particleID, *particle, engine::Time::Now() + duration);
  particle->Play();
  return particle;
}

void ParticlesManager::SpawnParticleOnPayload(Object& target, const std::string& particleID,
                                              engine::Rotation rotation) {
  ParticlesControl* particle = GetFromPool(particleID);
  if (!particle) return;
  if (!particle->IsInstant()) throw std::logic_error("Trying to use a continuous particle on an instant hit");
  const bool follows = particle->FollowTarget();
  particle->Init(follows ? &target : nullptr, target.Position(), follows ? target.Rotation() : rotation, 1);
  particle->CopyColoursFrom(target);
  particle->Play();
}

ParticlesControl* ParticlesManager::SpawnProjectile(const std::string& particleID, engine::Vector3 position) {
  ParticlesControl* particle = GetFromPool(particleID);
  if (!particle) return nullptr;
  particle->Init(nullptr, position, {}, 1);
  particle->Play();
  return particle;
}

void ParticlesManager::SpawnParticleOnContinuousPayload(Object& sender, Object& target, const std::string& particleID,
                                                        engine::Rotation rotation) {
  if (particleID.empty() || HasEffect(target, particleID)) return;
  ParticlesControl* particle = GetFromPool(particleID);
  if (!particle) return;
  if (particle->IsInstant()) throw std::logic_error("Trying to use an instant particle as a continuous one");
  const bool follows = particle->FollowTarget();
  particle->Init(follows ? &sender : nullptr, target.Position(), rotation, 1);
  Track(target, particleID, *particle, untilStopped);
  particle->Play();
}

void ParticlesManager::SpawnAttackPathParticle(Object& attacker, const std::string& particleID, bool isContinuous) {
  ParticlesControl* particle = GetFromPool(particleID);
  if (!particle) return;
  if (!isContinuous && !particle->IsInstant()) {
    LOG_WARNING("Trying to play a continuous effect on an instant part of an attack: '{}'", particleID);
    return particle->ReturnToPool();
  }
  particle->Init(particle->FollowTarget() ? &attacker : nullptr, attacker.Position(), attacker.Rotation(), 1);
  if (!particle->IsInstant()) Track(attacker, particleID, *particle, untilStopped);
  particle->Play();
}

bool ParticlesManager::HasEffect(const Object& target, const std::string& particleID) const {
  return std::ranges::any_of(
      effects, [&](const Effect& effect) { return effect.target == &target && effect.particleID == particleID; });
}

void ParticlesManager::UpdateEffectEndTime(const Object& target, const std::string& particleID, double endTime) {
  for (Effect& effect : effects) {
    if (effect.target == &target && effect.particleID == particleID) effect.endTime = std::max(effect.endTime, endTime);
  }
}

template <class Matches>
void ParticlesManager::StopWhere(Matches matches, bool immediately) {
  std::vector<Effect> stopped;
  std::erase_if(effects, [&](Effect& effect) {
    if (!matches(effect)) return false;
    stopped.push_back(std::move(effect));
    return true;
  });
  for (Effect& effect : stopped) {
    if (!effect.particle) continue;
    if (immediately)
      effect.particle->StopImmediate();
    else
      effect.particle->Stop();
  }
}

void ParticlesManager::StopEffectOn(const Object& target, const std::string& particleID) {
  StopWhere([&](const Effect& e) { return e.target == &target && e.particleID == particleID; });
}

void ParticlesManager::StopAllEffectsOn(const Object& target, bool immediately) {
  StopWhere([&](const Effect& e) { return e.target == &target; }, immediately);
}

void ParticlesManager::OnUpdate() {
  const double now = engine::Time::Now();
  const auto isOver = [&](const Effect& effect) { return effect.endTime <= now || !effect.target; };
  if (std::ranges::any_of(effects, isOver)) StopWhere(isOver);
}

// Elites

const EliteMaterial& ParticlesManager::GetRandomEliteMonsterMaterial() {
  return materialsForEliteMonsters[engine::Random::Cosmetic().Next(std::ssize(materialsForEliteMonsters))];
}

void ParticlesManager::AddMaterialOnCreature(Object& creature, const EliteMaterial& material, float scale) {
  ApplyMaterial(creature, material);
  if (!HasEffect(creature, eliteRing))
    SpawnEffectParticleOn(creature, eliteRing, std::numeric_limits<float>::infinity(), scale);
}

void ParticlesManager::RemoveLastMaterialFromCreature(Object& creature) {
  ApplyMaterial(creature, {.tint = engine::colours::clear, .glow = 0, .rim = 1});
  StopEffectOn(creature, eliteRing);
}

}  // namespace presentation
