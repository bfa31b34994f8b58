/*
 * Carries loot from the place where it was found to the hero's account. Each piece with a model
 * gets an object from the pool: `Init` fills it, `Spawn` throws it into the air and starts
 * `LootRoutine`, which waits, lets it fly or shrink, gives the loot and puts the object back.
 * `Init` has to come before `Spawn`, which reads the kind of loot. `isOnlyForShow` tells loot that
 * is still owed from loot that has already been given, and whoever ends a drop must check it, or
 * the hero would be paid twice.
 */
#include "game/run/items/LootDrop.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/components/CameraView.h"
#include "engine/render/components/ModelView.h"
#include "engine/render/components/SpriteView.h"
#include "engine/scene/Description.h"
#include "engine/scene/World.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/assets/Templates.h"
#include "game/creatures/hero/Wardrobe.h"
#include "game/model/account/SavedGame.h"
#include "game/presentation/RarityLook.h"
#include "game/presentation/camera/CameraControl.h"
#include "game/presentation/effects/ParticlesManager.h"
#include "game/presentation/sound/SoundHandler.h"
#include "game/run/KillReward.h"

namespace run {

using app::App;
using engine::Vector3;
using Kinds = model::LootPiece::Kinds;

namespace {

constexpr float restingTime = 2, goldTime = 3;  // seconds until it flies away, or until gold has disappeared
constexpr float shrinkTime = 0.25f;             // the last part of `goldTime`
constexpr float jumpSpeed = 4.874f;
constexpr float acceleration = 36;
constexpr float cornerDistance = 10;  // from the camera
constexpr float nearEnough = 0.5f;

// Upwards, with a random tilt to any side.
Vector3 JumpDirection() {
  engine::Random& random = engine::Random::Cosmetic();
  const Vector3 sideways = engine::Rotation::Euler(0, static_cast<float>(random.Next(360)), 0) * engine::forward;
  // The sideways part is at most 0.5 against 0.35 upwards, so the tilt from the vertical stays
  // below about 55 degrees. Normalizing keeps the speed the same for every tilt.
  return engine::Normalized(engine::up * 0.35f + sideways * random.Range(0, 0.5f));
}

}  // namespace

void LootDrop::Describe(engine::Description<LootDrop>& d) {
  d.Inherit<assets::PoolableBehaviour>();
  FIELDS(flies, viewportPoint, look, glow);
}

LootDrop* LootDrop::Make(const model::LootPiece& loot) {
  const std::string path = loot.ResourcePath();
  return path.empty() ? nullptr : App::Service<assets::Templates>().GetFromPool<LootDrop>(path);
}

void LootDrop::Drop(model::Loot loot, Vector3 position) {
  for (model::LootPiece& entry : loot) {
    auto* drop = Make(entry);
    if (!drop) {
      Give(entry);
      continue;
    }
    drop->Init(entry);
    drop->Spawn(position);
  }
}

void LootDrop::GiveAndShowDrop(model::Loot& loot, Vector3 position) {
  // `Give` works on the caller's own pieces, so what picking them up changes is visible to the
  // caller, and to the copies that are shown below.
  for (model::LootPiece& entry : loot) Give(entry, "boss_loot");
  for (const model::LootPiece& entry : loot) {
    auto* drop = Make(entry);
    if (!drop) continue;
    drop->Init(entry);
    // Has to follow `Init`, which resets the flag.
    drop->isOnlyForShow = true;
    drop->Spawn(position);
  }
}

void LootDrop::PlaySound(Kinds kind) {
  // Whatever is neither gold nor a scroll sounds like gear.
  const char* name = kind == Kinds::Gold ? "Gold" : kind == Kinds::Scroll ? "Scroll" : "Gear";
  App::Service<presentation::SoundHandler>().RaiseEvent(fmt::format("Loot_{}", name));
}

void LootDrop::Give(model::LootPiece& loot, const char* reason) {
  // When this scroll dropped, the last one that the hero needed may still have been on its way.
  if (loot.kind == Kinds::Scroll && !NeedsScrolls(App::SavedGame().Hero(), *App::Game().Location())) return;
  loot.PickUp(App::SavedGame().Account(), reason);
}

void LootDrop::CollectAll() {
  for (LootDrop* drop : engine::World::Current().All<LootDrop>()) {
    // A drop that waits in the pool still holds its last piece of loot, which must not be given
    // again.
    if (!drop->Owner().Active()) continue;
    if (!drop->isOnlyForShow) Give(drop->loot);
    drop->ReturnToPool();  // also stops its LootRoutine, which would give the loot again
  }
}

void LootDrop::Init(model::LootPiece info) {
  loot = std::move(info);
  // The object may have been a boss's drop before. If the flag stayed set, the hero would never
  // receive this piece.
  isOnlyForShow = false;
  // The cast gives null for a piece without an item or with one that isn't gear. Such a drop keeps
  // the look of its template.
  if (const auto gear = std::dynamic_pointer_cast<model::Gear>(loot.item)) {
    look->SetModel(App::Service<creatures::Wardrobe>().GearModel(*gear));
    glow->colour = presentation::LookOf(gear->Rarity()).edge;
  }
}

void LootDrop::Spawn(Vector3 position) {
  if (loot.kind == Kinds::Scroll)
    app::Session<presentation::ParticlesManager>().SpawnProjectile("effect/others/scroll", position);
  auto& body = Owner().Need<engine::RigidBody>();
  const Vector3 velocity = JumpDirection() * jumpSpeed;
  Owner().SetPosition(position + engine::up * 1.2f);
  // A reused object is as its last routine left it: shrunk almost to nothing, or kinematic and
  // without gravity. The scale and both settings of the body are therefore restored here.
  Owner().SetScale(1);
  body.SetKinematic(false);
  body.SetGravity(true);
  body.SetVelocity(velocity);
  // Horizontal and at right angles to the flight. Added to the velocity itself, it makes the piece
  // roll around its path and tumble by a random amount.
  const Vector3 sideways = engine::Cross(engine::up, velocity) * engine::Random::Cosmetic().NextFloat();
  body.AddTorque((velocity + sideways) * 500);
  LootRoutine();
}

engine::Routine LootDrop::LootRoutine() {
  // Gold lies still for 3 - 0.25 = 2.75 seconds and then shrinks for 0.25, which makes three
  // seconds in all.
  co_await engine::Seconds(flies ? restingTime : goldTime - shrinkTime);
  if (flies) {
    auto& body = Owner().Need<engine::RigidBody>();
    // From here on `FlyToCorner` sets the position itself, so physics must no longer move the
    // body.
    body.SetKinematic(true);
    body.SetGravity(false);
    // Otherwise a reused object would start at the speed with which its last flight ended.
    speed = 0;
    while (FlyToCorner()) co_await engine::NextFrame();
  } else {
    // The scale follows the time left: 0.125 seconds before the end it is 0.125 / 0.25 = 0.5. The
    // loop ends before the scale could become negative.
    for (float left = shrinkTime; left > 0; left -= engine::Time::Delta()) {
      Owner().SetScale(left / shrinkTime);
      co_await engine::NextFrame();
    }
  }
  PlaySound(loot.kind);
  if (!isOnlyForShow) Give(loot);
  // Comes last, because returning to the pool also stops this routine.
  ReturnToPool();
}

bool LootDrop::FlyToCorner() {
  // The dungeon's own camera, because the player may be in the hall, far away from here.
  const auto& camera = app::Session<presentation::CameraControl>().Owner().Need<engine::CameraView>();
  // Worked out anew in each frame, so that the drop keeps heading for its corner while the camera
  // moves.
  const engine::Ray corner = camera.View().ViewportToRay(viewportPoint);
  const Vector3 target = corner.origin + corner.direction * cornerDistance;
  // The speed grows by 36 per second, so half a second after take-off it is about 18 units per
  // second.
  speed += engine::Time::Delta() * acceleration;
  Owner().SetPosition(engine::MoveTowards(Owner().Position(), target, speed * engine::Time::Delta()));
  return engine::Distance(Owner().Position(), target) >= nearEnough;
}

}  // namespace run
