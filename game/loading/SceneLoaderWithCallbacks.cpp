/*
 * Replaces all scenes with a given one and runs the callback once that has loaded. Init must have
 * connected the handler beforehand: only the handler clears the loading flag, and while that is
 * set, further loads are ignored.
 */
#include "game/loading/SceneLoaderWithCallbacks.h"

#include <utility>
#include <vector>

#include "engine/core/PerWorld.h"
#include "engine/scene/World.h"
#include "game/loading/GlobalLoadingQueue.h"
#include "game/loading/ReplaceScenes.h"

namespace loading {

namespace {

struct State {
  engine::Connection bound;
  bool loading = false;
  std::vector<SceneLoaderWithCallbacks::Callback> boundLoadingCallbacks;
};

engine::PerWorld<State> state;

void OnSceneLoadedHandler(engine::LoadMode mode) {
  // Scenes that join while everything is being replaced are not what the callbacks wait for.
  if (state->loading && mode != engine::LoadMode::Single) return;
  state->loading = false;
  // The flag is cleared and the list emptied before the calls, so a callback can start another
  // load, whose own callback then waits for its scene.
  for (auto& callback : std::exchange(state->boundLoadingCallbacks, {})) {
    if (callback) callback();
  }
}

void LoadInPlaceOfAll(const char* scene, SceneLoaderWithCallbacks::Callback callback) {
  if (state->loading) return;
  state->loading = true;
  state->boundLoadingCallbacks.push_back(std::move(callback));
  GlobalLoadingQueue::Cancel();
  ReplaceScenes(scene);
}

}  // namespace

void SceneLoaderWithCallbacks::Init() {
  state->boundLoadingCallbacks.clear();
  // Calling Init again only drops the waiting callbacks; a second connection would run the handler
  // twice per scene.
  if (state->bound.Connected()) return;
  state->bound = engine::World::Current().OnSceneLoaded.Connect(
      [](engine::Scene&, engine::LoadMode mode) { OnSceneLoadedHandler(mode); });
}

void SceneLoaderWithCallbacks::LoadInit(Callback callback) {
  LoadInPlaceOfAll("_LoaderScene", std::move(callback));
}

void SceneLoaderWithCallbacks::LoadConnectionLost(Callback callback) {
  LoadInPlaceOfAll("ConnectionLost", std::move(callback));
}

}  // namespace loading
