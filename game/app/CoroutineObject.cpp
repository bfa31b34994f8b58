/*
 * Creates the host when the world's reference to it is empty, and returns that same object on
 * later calls.
 */
#include "game/app/CoroutineObject.h"

#include "engine/core/PerWorld.h"
#include "engine/scene/World.h"
#include "game/foundation/Log.h"

namespace app {

namespace {
engine::PerWorld<engine::Ref<CoroutineObject>> instance;
}

CoroutineObject& CoroutineObject::Instance() {
  if (!*instance) *instance = engine::World::Current().Lasting().AddObject("CoroutineObject").Add<CoroutineObject>();
  return **instance;
}

}  // namespace app
