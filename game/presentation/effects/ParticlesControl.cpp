/*
 * Runs one pooled effect from its placement until it goes back to the pool. OnCreate gathers the
 * parts that play, an Init overload places them and decides whether OnUpdate keeps moving the
 * effect, and Play restarts the parts. Each ending here goes through StopImmediate, either
 * directly or after the timer of StopAfterTime.
 */
#include "game/presentation/effects/ParticlesControl.h"

#include "engine/render/components/ModelView.h"
#include "engine/render/components/Particles.h"
#include "engine/scene/Description.h"

namespace presentation {

using engine::Vector3;

namespace {
constexpr Vector3 aboveGround{0, 0.05f, 0};
}

void ParticlesControl::Describe(engine::Description<ParticlesControl>& d) {
  d.Inherit<PoolableBehaviour>();
  FIELDS(lifeTime, isInstant, isProjectile, afterhitLifetime, hiddenByHit, followTarget, followingMode, onFloor);
  OPTIONAL_FIELDS(chips, splash);
}

void ParticlesControl::OnCreate() {
  parts = Owner().AllInSubtree<engine::Playable>();
  // Play starts everything in this list, so the splash has to be left out: it waits for the hit in
  // Stop.
  std::erase(parts, splash.Get());
}

void ParticlesControl::Init(Vector3 position, engine::Rotation rotation) {
  isFollowing = false;
  Owner().SetPosition(position + aboveGround);
  Owner().SetRotation(rotation);
  // A pooled object may still have the scale of an object that it followed before.
  Owner().SetScale(1);
}

void ParticlesControl::Init(engine::Object& followed, engine::Rotation rotation, float scale) {
  isFollowing = true;
  target = &followed;
  Owner().SetRotation(rotation);
  Owner().SetScale(followed.LocalScale().x * scale);
  // Without this, the effect would stay at its old position until the next OnUpdate.
  MoveToTarget();
}

void ParticlesControl::CopyColoursFrom(const engine::Object& victim) {
  if (!chips) return;
  const auto bodies = victim.AllInSubtree<engine::ModelView>();
  if (bodies.empty() || !bodies.front()->CurrentModel()) return;
  constexpr int count = 8;
  chips->colours.clear();
  for (int i = 0; i < count; ++i) {
    // Samples the middle of eight equal slices: 0.0625, 0.1875 and so on up to 0.9375.
    const float fraction = (static_cast<float>(i) + 0.5f) / count;
    chips->colours.push_back(bodies.front()->CurrentModel()->ColourAt(fraction));
  }
}

// Movement

void ParticlesControl::OnUpdate() {
  if (!isFollowing) return;
  if (target)
    MoveToTarget();
  else
    StopImmediate();
}

void ParticlesControl::MoveToTarget() {
  Owner().SetPosition(target->Position() + aboveGround);
  if (followingMode == FollowingMode::PositionAndRotation) Owner().SetRotation(target->Rotation());
}

// Playing

void ParticlesControl::Play() {
  // Undoes the hiding from the last time this projectile hit.
  ShowBody(true);
  for (engine::Playable* part : parts) {
    part->Clear();
    part->Play();
  }
  const bool endsByItself = isInstant && !isProjectile;
  if (endsByItself) StopAfterTime(lifeTime);
}

void ParticlesControl::Stop() {
  const bool isInPool = !Owner().ActiveSelf();
  if (isInPool) return;

  if (isProjectile) {
    // Without a lifetime after the hit, the splash isn't played either.
    if (afterhitLifetime <= 0) return StopImmediate();
    ShowBody(false);
    FadeFor(afterhitLifetime);
    if (splash) splash->Play();
    return;
  }
  const bool isContinuous = !isInstant;
  // An instant effect needs nothing here, since Play has already started its timer.
  if (isContinuous) FadeFor(lifeTime);
}

void ParticlesControl::FadeFor(float seconds) {
  for (engine::Playable* part : parts) part->Stop();
  StopAfterTime(seconds);
}

engine::Routine ParticlesControl::StopAfterTime(float seconds) {
  co_await engine::Seconds(seconds);
  StopImmediate();
}

void ParticlesControl::StopImmediate() {
  // Keeps an effect that is already inactive from being returned twice.
  const bool isInPool = !Owner().ActiveSelf();
  if (isInPool) return;
  isFollowing = false;
  for (engine::Playable* part : parts) part->Clear();
  ReturnToPool();
}

void ParticlesControl::ShowBody(bool isVisible) {
  for (auto& part : hiddenByHit) part->SetActive(isVisible);
}

}  // namespace presentation
