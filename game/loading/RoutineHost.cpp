#include "game/loading/RoutineHost.h"

#include "engine/core/PerWorld.h"
#include "engine/scene/World.h"
#include "game/foundation/Log.h"

namespace loading {

namespace {
engine::PerWorld<engine::Ref<RoutineHost>> instance;
}

RoutineHost& RoutineHost::Instance() {
  if (!*instance) *instance = engine::World::Current().Lasting().AddObject("RoutineHost").Add<RoutineHost>();
  return **instance;
}

engine::Routine RoutineHost::RunActAfterDelay(std::function<void()> act, float delay) {
  return CallLater(Instance(), std::move(act), delay);
}

engine::Routine RoutineHost::CallLater(engine::Component&, std::function<void()> act, float delay) {
  co_await engine::RealSeconds(delay);
  try {
    act();
  } catch (const std::exception& error) {
    LOG_ERROR("Exception: {}", error.what());
  }
}

}  // namespace loading
