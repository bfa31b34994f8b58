/*
 * Keeps one host per world, and creates it in the persistent scene when the stored reference is
 * empty.
 */
#include "game/loading/RoutineHost.h"

#include "engine/core/PerWorld.h"
#include "engine/scene/World.h"

namespace loading {

namespace {
engine::PerWorld<engine::Ref<RoutineHost>> instance;
}

RoutineHost& RoutineHost::Instance() {
  if (!*instance) *instance = engine::World::Current().PersistentScene().AddObject("RoutineHost").Add<RoutineHost>();
  return **instance;
}

}  // namespace loading
