/*
 * A single call runs all registrations in a fixed sequence: the engine's types come first, then
 * those of the game, folder by folder.
 */
#include "game/Components.h"

#include "engine/animation/Animator.h"
#include "engine/animation/WeaponTrail.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/components/Drawable.h"
#include "engine/ui/Interface.h"

void RegisterComponents() {
  engine::RegisterRender();
  engine::Register<engine::Animator, engine::WeaponTrail, engine::BoxCollider, engine::RigidBody>();
  engine::RegisterInterface();
  config::RegisterEnumerations();
  loading::RegisterLoading();
  app::RegisterApp();
  creatures::RegisterCreatures();
  presentation::RegisterPresentation();
  // Differs from the engine function of the same name above: this one belongs to the game.
  ui::RegisterInterface();
  world::RegisterWorld();
  run::RegisterRun();
  tutorial::RegisterTutorial();
  devtools::RegisterDevtools();
  flow::RegisterFlow();
}
