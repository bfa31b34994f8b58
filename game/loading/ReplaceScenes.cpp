/*
 * Starts the scene load in a routine on the long-lived host, and quits the program if the newest
 * load fails.
 */
#include "game/loading/ReplaceScenes.h"

#include "engine/core/PerWorld.h"
#include "engine/input/Application.h"
#include "engine/scene/World.h"
#include "game/loading/RoutineHost.h"

namespace loading {

namespace {

engine::PerWorld<int> loads;

engine::Routine QuitOnFailure(engine::Component&, engine::Operation<engine::Ref<engine::Scene>> load) {
  // Each load takes the next number. If load 1 ends after load 2 has begun, 1 differs from 2 and
  // its failure is ignored.
  const int number = ++*loads;
  co_await load;
  const bool wasReplaced = number != *loads;  // a later call has cancelled this load
  if (load.Failed() && !wasReplaced) engine::Application::Quit(load.Error());
}

}  // namespace

void ReplaceScenes(const std::string& scene) {
  QuitOnFailure(RoutineHost::Instance(), engine::World::Current().LoadScene(scene, engine::LoadMode::Single));
}

}  // namespace loading
