/*
 * Runs a function after a delay in real seconds, as a routine on a lasting object. The first call
 * in a world creates that object, and later calls find it again through `instance`.
 */
#include "game/loading/CoroutineObject.h"

#include "engine/core/PerWorld.h"
#include "engine/scene/World.h"
#include "game/foundation/Log.h"

namespace loading {

namespace {
engine::PerWorld<engine::Ref<CoroutineObject>> instance;
}

CoroutineObject& CoroutineObject::Instance() {
  if (!*instance) *instance = engine::World::Current().Lasting().AddObject("CoroutineObject").Add<CoroutineObject>();
  return **instance;
}

engine::Routine CoroutineObject::RunActAfterDelay(std::function<void()> act, float delay) {
  return CallLater(Instance(), std::move(act), delay);
}

engine::Routine CoroutineObject::CallLater(engine::Component&, std::function<void()> act, float delay) {
  co_await engine::RealSeconds(delay);
  try {
    act();
  } catch (const std::exception& error) {
    // An exception from `act` ends here, as a log entry.
    LOG_ERROR("Exception: {}", error.what());
  }
}

}  // namespace loading
