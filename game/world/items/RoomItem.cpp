/*
 * Runs the life of a room item from one stay in the pool to the next. OnCreate records where the
 * loose parts belong, and OnGetFromPool makes the item available. A hit passes through TakeDamage
 * and DestroyItem to OnDestroyItem, which swaps the solid for the parts and throws them.
 * OnPutToPool puts everything back, so the poses have to be recorded before the parts first move.
 */
#include "game/world/items/RoomItem.h"

#include "engine/core/Random.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/app/Session.h"
#include "game/presentation/effects/ParticlesManager.h"
#include "game/presentation/sound/SoundHandler.h"

namespace world {

namespace {

constexpr float hitForce = 525;
constexpr float effectDuration = 0;  // effects of items end by themselves

const char* SoundOf(MaterialType material) {
  switch (material) {
    case MaterialType::Iron:
      return "Destructible_Iron_OnDestruct";
    case MaterialType::Stone:
      return "Destructible_Stone_OnDestruct";
    default:
      return "Destructible_Wood_OnDestruct";
  }
}

}  // namespace

void RoomItem::Describe(engine::Description<RoomItem>& d) {
  d.Inherit<PlaceableBehaviour>();
  FIELDS(type, size, randomRotationArc, rotationStep, destructible, material, goldContainer, effect);
  OPTIONAL_FIELDS(solid, destruct);
}

void RoomItem::OnCreate() {
  if (!destruct) return;
  for (engine::RigidBody* body : destruct->AllInSubtree<engine::RigidBody>())
    parts.push_back({body, body->Owner().LocalPosition(), body->Owner().LocalRotation()});
}

void RoomItem::OnGetFromPool() {
  PlaceableBehaviour::OnGetFromPool();
  SetAvailability(true);
}

void RoomItem::OnPutToPool() {
  // This also runs for items that were never broken, so overrides of OnRebuildItem must cope with
  // an intact one.
  OnRebuildItem();
  SetAvailability(false);
  PlaceableBehaviour::OnPutToPool();
}

void RoomItem::SetAvailability(bool value) {
  available = value;
  // Raised even if the value stays the same: an item that breaks and then returns to the pool
  // raises it both times.
  onAvailabilityChanged.Raise();
}

// Breaking

void RoomItem::TakeDamage(const combat::Strike&, foundation::IPlaceable* source, engine::Vector2) {
  TakeDamage(source);
}

void RoomItem::TakeDamage(const foundation::IPlaceable* source) {
  const engine::Vector3 away = source ? Position() - source->Position() : engine::Vector3();
  // The random offset varies the direction, and is all that sets it when there is no source.
  DestroyItem(engine::Normalized(away + engine::Random::Cosmetic().InsideSphere()), hitForce);
}

void RoomItem::DestroyItem(engine::Vector3 direction, float force) {
  if (!available) return;
  // Raised before anything changes, so listeners still see the item whole and available.
  if (goldContainer) app::Session<RoomItemEvents>().onOpened.Raise(*this);
  destroyDirection = direction;
  destroyForce = force;
  OnDestroyItem();
}

void RoomItem::OnDestroyItem() {
  PlaySound();
  if (auto* particles = app::FindInSession<presentation::ParticlesManager>())
    particles->PlayOn(Owner(), effect, effectDuration);
  if (destructible) {
    if (solid) solid->SetActive(false);
    if (destruct) destruct->SetActive(true);
    ThrowParts();
  }
  SetAvailability(false);
}

// The force gets weaker from part to part.
void RoomItem::ThrowParts() {
  engine::Random& random = engine::Random::Cosmetic();
  engine::Vector3 direction = destroyDirection;
  float force = destroyForce;
  for (const Part& part : parts) {
    // The factors multiply up: from 525, draws of 0.8 and 0.5 give the first two parts 420 and
    // 210.
    force *= random.NextFloat();
    // Each direction includes that of the part before, so the first push carries on through the
    // whole list.
    direction = engine::Normalized(part.body->Owner().Position() - Position() + direction);
    // A kinematic body ignores forces, so this has to come before AddForce.
    part.body->SetKinematic(false);
    part.body->SetGravity(true);
    part.body->AddForce(direction * force);
    part.body->AddTorque(random.InsideSphere());
  }
}

void RoomItem::OnRebuildItem() {
  RebuildParts();
  if (destruct) destruct->SetActive(false);
  if (solid) solid->SetActive(true);
}

void RoomItem::RebuildParts() {
  for (const Part& part : parts) {
    // Physics must let go of the part first, or it could move it away from its restored pose.
    part.body->SetKinematic(true);
    part.body->SetGravity(false);
    part.body->Owner().SetLocalPosition(part.position);
    part.body->Owner().SetLocalRotation(part.rotation);
  }
}

void RoomItem::PlaySound() {
  if (destructible) app::App::Service<presentation::SoundHandler>().RaiseEvent(SoundOf(material));
}

}  // namespace world
