#include "game/loading/LoadableScene.h"

#include <fmt/format.h>

#include "engine/core/Log.h"
#include "game/loading/RoutineHost.h"

namespace loading {

LoadableScene::LoadableScene(std::string sceneName, float loadingWeight, std::string loadingMessage)
    : sceneName(std::move(sceneName)), loadingWeight(loadingWeight), loadingMessage(std::move(loadingMessage)) {}

void LoadableScene::LoadModule() {
  engine::World& world = engine::World::Current();
  if (!world.HasScene(sceneName)) throw SceneNotFoundException(sceneName);
  if (IsLoading()) throw LoadingPipelineException(sceneName, "is already loading");
  if (IsLoaded()) throw LoadingPipelineException(sceneName, "is already loaded");

  loadingOperation = world.LoadScene(sceneName, engine::LoadMode::Additive);
  sceneCreated = world.OnSceneLoaded.Connect([this](engine::Scene& scene, engine::LoadMode) {
    // Another module may be loading a scene of the same name.
    const bool isOurs = loadingOperation->Succeeded() && loadingOperation->Value() == &scene;
    if (isOurs) Finish(scene);
  });
  ReportFailure(RoutineHost::Instance(), std::static_pointer_cast<LoadableScene>(shared_from_this()));
  OnLoadingStart.Raise();
}

void LoadableScene::Finish(engine::Scene& scene) {
  const auto self = shared_from_this();  // listeners may release the module
  sceneCreated.Disconnect();
  try {
    FindObjects(scene);
    OnLoadingComplete.Raise();
  } catch (...) {
    OnLoadingFailed.Raise(engine::MessageOf(std::current_exception()));
    throw;
  }
}

// If the world can't create the scene, it doesn't raise its event, so `Finish` is never called.
engine::Routine LoadableScene::ReportFailure(engine::Component&, std::shared_ptr<LoadableScene> self) {
  co_await *self->loadingOperation;
  if (self->loadingOperation->Failed()) self->OnLoadingFailed.Raise(self->loadingOperation->Error());
}

void LoadableScene::UnloadModule() {
  if (!IsLoaded()) throw LoadingPipelineException(sceneName, "is not loaded");
  engine::World::Current().Unload(*loadingOperation->Value());
}

void LoadableScene::Deactivate() {
  for (auto& root : loadingOperation->Value()->Roots()) root->SetActive(false);
}

namespace {

constexpr float removalWeight = 5;

engine::Routine Remove(engine::Component&, std::shared_ptr<LoadableScene> outdated) {
  outdated->Deactivate();
  co_await engine::EndOfFrame();
  outdated->UnloadModule();
  co_await engine::EndOfFrame();
}

}  // namespace

std::shared_ptr<ILoadableGameModule> MakeUnloadModule(std::shared_ptr<LoadableScene> outdated,
                                                      std::string loadingMessage) {
  return std::make_shared<RoutineModule>(removalWeight, std::move(loadingMessage), [outdated = std::move(outdated)] {
    return Remove(RoutineHost::Instance(), outdated);
  });
}

namespace detail {

engine::Object& OnlyRoot(const engine::Scene& scene, const std::string& prefabName) {
  engine::Object* found = nullptr;
  for (auto& root : scene.Roots()) {
    if (root->Name() != prefabName) continue;
    if (found) {
      throw std::runtime_error(
          fmt::format("More than one prefab with the name \"{}\" found in \"{}\"", prefabName, scene.Name()));
    }
    found = root.get();
  }
  if (!found) throw PrefabNotFoundException(prefabName, scene.Name());
  return *found;
}

void ReportComponents(size_t count, const std::string& prefabName, std::string_view type) {
  if (count == 0) throw ComponentNotFoundException(prefabName, type);
  throw std::runtime_error(fmt::format("More than one component of type \"{}\" found in \"{}\"", type, prefabName));
}

}  // namespace detail

}  // namespace loading
