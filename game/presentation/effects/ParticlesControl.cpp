#include "game/presentation/effects/ParticlesControl.h"

#include "engine/render/components/ModelView.h"
#include "engine/render/components/Particles.h"
#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/app/Game.h"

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
  std::erase(parts, splash.Get());
}

void ParticlesControl::Init(engine::Object* newTarget, Vector3 position, engine::Rotation rotation, float scale) {
  target = newTarget;
  hasTarget = newTarget != nullptr && followTarget;
  const float ownScale = newTarget ? newTarget->LocalScale().x : 1;
  Owner().SetPosition(position + aboveGround);
  Owner().SetRotation(rotation);
  Owner().SetScale(ownScale * scale);
  if (hasTarget) FollowItsTarget();
}

void ParticlesControl::CopyColoursFrom(const engine::Object& victim) {
  if (!chips) return;
  const auto bodies = victim.AllInSubtree<engine::ModelView>();
  if (bodies.empty() || !bodies.front()->CurrentModel()) return;
  constexpr int count = 8;
  chips->colours.clear();
  for (int i = 0; i < count; ++i) {
    const float fraction = (static_cast<float>(i) + 0.5f) / count;
    chips->colours.push_back(bodies.front()->CurrentModel()->ColourAt(fraction));
  }
}

void ParticlesControl::FollowItsTarget() {
  if (!target) return StopImmediate();
  Owner().SetPosition(target->Position() + aboveGround);
  if (followingMode == FollowingMode::PositionAndRotation) Owner().SetRotation(target->Rotation());
}

void ParticlesControl::OnUpdate() {
  if (hasTarget) FollowItsTarget();
}

void ParticlesControl::OnLateUpdate() {
  if (!onFloor || !app::App::HasGame() || !app::App::Game().FloorHeight) return;
  const engine::Vector3 position = Owner().Position();
  Owner().SetPosition(engine::Vector3{position.x, *app::App::Game().FloorHeight, position.z} + aboveGround);
  Owner().SetRotation({});
}

void ParticlesControl::Play() {
  ShowBody(true);
  for (engine::Playable* part : parts) {
    part->Clear();
    part->Play();
  }
  if (isInstant && !isProjectile) StopAfterTime(lifeTime);
}

void ParticlesControl::Stop() {
  if (!Owner().ActiveSelf()) return;  // already back in its pool
  if (isProjectile) {
    if (afterhitLifetime <= 0) return StopImmediate();
    ShowBody(false);
    StopAfterTime(afterhitLifetime);
    if (splash) splash->Play();
  } else if (!isInstant) {
    StopAfterTime(lifeTime);
  }
}

void ParticlesControl::StopAfterTime(float seconds) {
  if (!isInstant || isProjectile) {
    for (engine::Playable* part : parts) part->Stop();
  }
  Stopping(seconds);
}

engine::Routine ParticlesControl::Stopping(float seconds) {
  co_await engine::Seconds(seconds);
  StopImmediate();
}

void ParticlesControl::StopImmediate() {
  if (!Owner().ActiveSelf()) return;
  hasTarget = false;
  for (engine::Playable* part : parts) part->Clear();
  ReturnToPool();
}

void ParticlesControl::ShowBody(bool value) {
  for (auto& part : hiddenByHit) part->SetActive(value);
}

}  // namespace presentation
