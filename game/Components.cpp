#include "game/Components.h"

#include "engine/animation/Animator.h"
#include "engine/animation/SwingArc.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/seen/Drawn.h"
#include "engine/ui/Interface.h"

void RegisterComponents() {
  engine::RegisterRender();
  engine::Register<engine::Animator, engine::SwingArc, engine::BoxCollider, engine::RigidBody>();
  engine::RegisterInterface();
  config::RegisterEnumerations();
  loading::RegisterLoading();
  app::RegisterApp();
  creatures::RegisterCreatures();
  presentation::RegisterPresentation();
  world::RegisterWorkshop();
  ui::RegisterInterface();
  world::RegisterWorld();
  tutorial::RegisterTutorial();
  devtools::RegisterDevtools();
  flow::RegisterFlow();
}
