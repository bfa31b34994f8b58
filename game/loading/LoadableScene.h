#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/core/TypeName.h"
#include "engine/scene/World.h"
#include "game/loading/Module.h"

namespace loading {

class SceneNotFoundException : public std::invalid_argument {
 public:
  explicit SceneNotFoundException(std::string sceneName);
  std::string SceneName;
};

class PrefabNotFoundException : public std::invalid_argument {
 public:
  PrefabNotFoundException(std::string prefabName, const std::string& parentName);
  std::string PrefabName;
};

class ComponentNotFoundException : public std::runtime_error {
 public:
  ComponentNotFoundException(std::string prefabName, std::string_view componentType);
  std::string PrefabName;
  std::string ComponentType;
};

// Loads a scene in addition to the current ones. Works only once: loading the scene again takes a new module.
class LoadableScene : public ILoadableGameModule, public engine::Listener {
 public:
  LoadableScene(std::string sceneName, float loadingWeight, std::string loadingMessage = {});

  const std::string& SceneName() const { return sceneName; }
  const std::string& LoadingMessage() const override { return loadingMessage; }
  float LoadingProgress() override { return loadingOperation && loadingOperation->Done() ? 1 : 0; }
  float LoadingWeight() const override { return loadingWeight; }
  bool IsLoading() const override { return loadingOperation && !IsLoaded(); }  // stays true after a failure
  bool IsLoaded() const override { return loadingOperation && loadingOperation->Succeeded(); }

  void LoadModule() override;
  void UnloadModule() override;
  void Deactivate();  // deactivates all objects in the scene

 protected:
  virtual void OnSceneLoaded(engine::Scene& scene);

 private:
  static engine::Routine ReportFailure(engine::Component& host, std::shared_ptr<LoadableScene> self);
  bool IsMine(const engine::Scene& scene) const;
  void HandleLoadedScene(engine::Scene& scene);

  const std::string sceneName;
  const float loadingWeight;
  const std::string loadingMessage;
  std::optional<engine::Operation<engine::Ref<engine::Scene>>> loadingOperation;
  engine::Connection sceneLoaded;
};

// A loading step that deactivates a scene loaded earlier, and unloads it a frame later.
std::shared_ptr<ILoadableGameModule> MakeUnloadModule(std::shared_ptr<LoadableScene> outdated,
                                                      std::string loadingMessage);

// Also finds the component of type T on the scene's root object of this name. There must be exactly one.
template <class T>
class LoadableSceneOf : public LoadableScene {
 public:
  LoadableSceneOf(std::string sceneName, std::string prefabName, float loadingWeight, std::string loadingMessage = {})
      : LoadableScene(std::move(sceneName), loadingWeight, std::move(loadingMessage)),
        prefabName(std::move(prefabName)) {}

  engine::Ref<T> Object() const { return object; }
  bool IsLoaded() const override { return LoadableScene::IsLoaded() && object; }

  engine::Event<T&> OnSceneLoadingComplete;  // raised before the module completes

 protected:
  void OnSceneLoaded(engine::Scene& scene) override;

 private:
  const std::string prefabName;
  engine::Ref<T> object;
};

// Hands over what was found in a loaded scene, for example the session to the application root.
struct LoadableSceneApplier {
  template <class T>
  static void AddApplier(const std::shared_ptr<LoadableSceneOf<T>>& loadableScene,
                         std::function<void(T& sceneObject)> applier) {
    if (!loadableScene) throw engine::MissingObject("Null loadable scene added to loaded scene");
    loadableScene->Listen(loadableScene->OnSceneLoadingComplete, std::move(applier));
  }
};

namespace detail {
engine::Object& OnlyRoot(const engine::Scene& scene, const std::string& prefabName);
[[noreturn]] void ReportComponents(size_t count, const std::string& prefabName, std::string_view type);
}  // namespace detail

template <class T>
void LoadableSceneOf<T>::OnSceneLoaded(engine::Scene& scene) {
  const std::vector<T*> found = detail::OnlyRoot(scene, prefabName).template All<T>();
  if (found.size() != 1) detail::ReportComponents(found.size(), prefabName, engine::FullTypeName<T>());
  object = found.front();
  OnSceneLoadingComplete.Raise(*object);
  LoadableScene::OnSceneLoaded(scene);
}

}  // namespace loading
