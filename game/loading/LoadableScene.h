#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/TypeName.h"
#include "engine/scene/World.h"
#include "game/loading/Exceptions.h"
#include "game/loading/Module.h"

namespace loading {

// Loads a scene in addition to the current ones. This happens in a later frame:
// 1. The world creates the scene. From now on, `IsLoaded` returns true.
// 2. `FindObjects` is called. Derived classes can look there for the objects that they need.
// 3. `OnLoadingComplete` is raised.
//
// If one of these steps fails, `OnLoadingFailed` is raised. A module works only once: loading the scene again takes a
// new one.
class LoadableScene : public ILoadableGameModule, public engine::Listener {
 public:
  LoadableScene(std::string sceneName, float loadingWeight, std::string loadingMessage = {});

  const std::string& SceneName() const { return sceneName; }
  const std::string& LoadingMessage() const override { return loadingMessage; }
  float LoadingProgress() override { return loadingOperation && loadingOperation->Done() ? 1 : 0; }
  float LoadingWeight() const override { return loadingWeight; }
  bool IsLoading() const override { return loadingOperation && !IsLoaded(); }  // stays true if the first step fails
  bool IsLoaded() const override { return loadingOperation && loadingOperation->Succeeded(); }

  void LoadModule() override;
  void UnloadModule() override;
  void Deactivate();  // deactivates all objects in the scene

 protected:
  virtual void FindObjects(engine::Scene&) {}

 private:
  void Finish(engine::Scene& scene);
  static engine::Routine ReportFailure(engine::Component& host, std::shared_ptr<LoadableScene> self);

  const std::string sceneName;
  const float loadingWeight;
  const std::string loadingMessage;
  std::optional<engine::Operation<engine::Ref<engine::Scene>>> loadingOperation;  // nullopt before `LoadModule`
  engine::Connection sceneCreated;
};

// A loading step that deactivates a scene loaded earlier, and unloads it a frame later.
std::shared_ptr<ILoadableGameModule> MakeUnloadModule(std::shared_ptr<LoadableScene> outdated,
                                                      std::string loadingMessage);

// Also finds the scene's main component. It has the type T, and belongs to the root object called `prefabName`.
template <class T>
class LoadableSceneOf : public LoadableScene {
 public:
  LoadableSceneOf(std::string sceneName, std::string prefabName, float loadingWeight, std::string loadingMessage = {})
      : LoadableScene(std::move(sceneName), loadingWeight, std::move(loadingMessage)),
        prefabName(std::move(prefabName)) {}

  engine::Ref<T> Object() const { return object; }  // null until it has been found
  bool IsLoaded() const override { return LoadableScene::IsLoaded() && object; }

  engine::Event<T&> OnFound;  // raised before `OnLoadingComplete`

 protected:
  void FindObjects(engine::Scene& scene) override;

 private:
  const std::string prefabName;
  engine::Ref<T> object;
};

// Calls the function with the scene's main component as soon as it has been found.
template <class T>
void WhenFound(const std::shared_ptr<LoadableSceneOf<T>>& scene,
               std::type_identity_t<std::function<void(T&)>> function) {
  if (!scene) throw engine::MissingObject("Can't wait for the main component of a null scene");
  scene->Listen(scene->OnFound, std::move(function));
}

namespace detail {
// These throw unless there is exactly one such root object or component.
engine::Object& OnlyRoot(const engine::Scene& scene, const std::string& prefabName);
[[noreturn]] void ReportComponents(size_t count, const std::string& prefabName, std::string_view type);
}  // namespace detail

template <class T>
void LoadableSceneOf<T>::FindObjects(engine::Scene& scene) {
  const std::vector<T*> found = detail::OnlyRoot(scene, prefabName).template All<T>();
  if (found.size() != 1) detail::ReportComponents(found.size(), prefabName, engine::FullTypeName<T>());
  object = found.front();
  OnFound.Raise(*object);
}

}  // namespace loading
