/*
 * Takes effects from the pool, places and plays them, and keeps a list of the continuous ones with
 * their creature, name and end time. Instant effects and projectiles aren't listed: the former end
 * by themselves, and the latter are stopped through the returned pointer. OnUpdate and the stop
 * functions share StopEffectsIf, which ends the matching effects and then removes them from the
 * list.
 */
#include "game/presentation/effects/ParticlesManager.h"

#include <fmt/format.h>

#include <algorithm>
#include <limits>

#include "engine/core/Time.h"
#include "engine/scene/Object.h"
#include "game/assets/Templates.h"
#include "game/foundation/Log.h"

namespace presentation {

using engine::Object;
using engine::Rotation;

namespace {

// Never reached by the clock, so OnUpdate ends such an effect only if its creature is gone.
// UpdateEffectEndTime can't shorten it either.
constexpr double untilStopped = std::numeric_limits<double>::infinity();

// Lets the effect follow an object if its template says so. Otherwise it stays where the object is now.
void PlaceAt(ParticlesControl& particles, Object& object, Rotation rotation, float scale = 1) {
  if (particles.FollowTarget())
    particles.Init(object, rotation, scale);
  else
    particles.Init(object.Position(), rotation);
}

}  // namespace

// Playing

ParticlesControl* ParticlesManager::PlayOn(Object& creature, const std::string& effect, float duration, float scale,
                                           Rotation rotation) {
  // Has to come before GetFromPool, which would accept an empty name and quietly return null.
  if (effect.empty()) throw std::invalid_argument("particleId parameter is null");
  // Entries are found by creature and name, so two equal ones couldn't be stopped separately.
  // Instant effects aren't listed and may overlap.
  if (HasEffect(creature, effect)) {
    throw std::logic_error(fmt::format("Particle with ID {} has already been spawned on target {}; duration: {}",
                                       effect, creature.Name(), duration));
  }
  ParticlesControl* particles = GetFromPool(effect);
  if (!particles) return nullptr;

  PlaceAt(*particles, creature, rotation, scale);
  particles->CopyColoursFrom(creature);
  // With a duration of 5 at time 100, the effect ends in the first update at 105 or later. With
  // the default of 0, it ends in the next update.
  if (!particles->IsInstant()) playing.push_back({creature, effect, particles, engine::Time::Now() + duration});
  particles->Play();
  return particles;
}

void ParticlesManager::PlayOnAttacker(Object& attacker, const std::string& effect, bool isAttackGoingOn) {
  ParticlesControl* particles = GetFromPool(effect);
  if (!particles) return;
  if (!particles->IsInstant() && !isAttackGoingOn) {
    LOG_WARNING("Trying to play a continuous effect on an instant part of an attack: '{}'", effect);
    return particles->ReturnToPool();  // nobody would stop it
  }

  PlaceAt(*particles, attacker, attacker.Rotation());
  if (!particles->IsInstant()) playing.push_back({attacker, effect, particles, untilStopped});
  particles->Play();
}

void ParticlesManager::PlayHit(Object& target, const std::string& effect, Rotation rotation) {
  ParticlesControl* particles = GetFromPool(effect);
  if (!particles) return;
  // A hit leaves no entry in the list, so a continuous effect could not be stopped by name later.
  if (!particles->IsInstant()) throw std::logic_error("Trying to use a continuous particle on an instant hit");

  // An effect that follows the target also turns with it, so the direction of the attack doesn't matter.
  PlaceAt(*particles, target, particles->FollowTarget() ? target.Rotation() : rotation);
  particles->CopyColoursFrom(target);
  particles->Play();
}

void ParticlesManager::PlayWhileHit(Object& attacker, Object& target, const std::string& effect, Rotation rotation) {
  // Repeated calls during the same attack end here, before anything is taken from the pool.
  if (HasEffect(target, effect)) return;
  ParticlesControl* particles = GetFromPool(effect);
  if (!particles) return;
  if (particles->IsInstant()) throw std::logic_error("Trying to use an instant particle as a continuous one");

  // An effect that follows something begins at the attacker, like a beam.
  PlaceAt(*particles, particles->FollowTarget() ? attacker : target, rotation);
  // Listed under the target even if it follows the attacker, so StopEffectOn needs the target to
  // find it.
  playing.push_back({target, effect, particles, untilStopped});
  particles->Play();
}

ParticlesControl* ParticlesManager::SpawnProjectile(const std::string& effect, engine::Vector3 position) {
  ParticlesControl* particles = GetFromPool(effect);
  if (!particles) return nullptr;
  // This overload turns following off, so OnUpdate doesn't interfere with the owner moving the
  // projectile.
  particles->Init(position, {});
  particles->Play();
  return particles;
}

ParticlesControl* ParticlesManager::GetFromPool(const std::string& effect) {
  // A name that has failed once is not looked up again, which also keeps its error from being
  // logged on every attack.
  if (!templates || effect.empty() || missing.contains(effect)) return nullptr;
  auto* particles = templates->GetFromPool<ParticlesControl>("Prefabs/Common/" + effect);
  if (!particles) {
    missing.insert(effect);
    LOG_ERROR("No particles for {}", effect);
  }
  return particles;
}

// Continuous effects

bool ParticlesManager::HasEffect(const Object& creature, const std::string& effect) const {
  return std::ranges::any_of(
      playing, [&](const ContinuousEffect& other) { return other.creature == &creature && other.name == effect; });
}

void ParticlesManager::UpdateEffectEndTime(const Object& creature, const std::string& effect, double endTime) {
  for (ContinuousEffect& other : playing) {
    // An end at 10 stays at 10 if 8 is requested, and becomes 15 if 15 is requested.
    if (other.creature == &creature && other.name == effect) other.endTime = std::max(other.endTime, endTime);
  }
}

void ParticlesManager::OnUpdate() {
  // Read once, because StopEffectsIf evaluates the condition twice for each effect and needs the
  // same answer both times.
  const double now = engine::Time::Now();
  StopEffectsIf([&](const ContinuousEffect& effect) {
    const bool isCreatureGone = !effect.creature;
    return isCreatureGone || effect.endTime <= now;
  });
}

void ParticlesManager::StopEffectOn(const Object& creature, const std::string& effect) {
  StopEffectsIf([&](const ContinuousEffect& other) { return other.creature == &creature && other.name == effect; });
}

void ParticlesManager::StopAllEffectsOn(const Object& creature, bool immediately) {
  StopEffectsIf([&](const ContinuousEffect& effect) { return effect.creature == &creature; }, immediately);
}

template <class Condition>
void ParticlesManager::StopEffectsIf(Condition condition, bool immediately) {
  // Stops first and erases afterwards, so the list doesn't change during the loop. The condition
  // must not depend on whether an effect has been stopped, or the second pass would choose other
  // entries.
  for (const ContinuousEffect& effect : playing) {
    // If the effect itself has been destroyed, there is nothing to stop, but its entry is still
    // erased below.
    if (!condition(effect) || !effect.particles) continue;
    if (immediately)
      effect.particles->StopImmediate();
    else
      effect.particles->Stop();
  }
  std::erase_if(playing, condition);
}

}  // namespace presentation
