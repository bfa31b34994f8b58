#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/TypeName.h"
#include "engine/scene/World.h"
#include "game/loading/Module.h"

namespace loading {

// Loads a scene in addition to the current ones. This happens in a later frame. To load the scene again, create a new
// module.
class LoadableScene : public DefaultModule, public engine::Listener {
 public:
  LoadableScene(std::string sceneName, float loadingWeight, std::string loadingMessage = {});

  void LoadModule() override;
  void Deactivate();  // deactivates all objects in the scene
  void Unload();      // takes effect at the end of the frame

 protected:
  // Called when the scene has been created, just before the module completes. If this throws, the module fails.
  virtual void FindObjects(engine::Scene&) {}

 private:
  using Operation = engine::Operation<engine::Ref<engine::Scene>>;
  void Finish(engine::Scene& created);
  static engine::Routine ReportFailure(engine::Component& host, std::shared_ptr<LoadableScene> self,
                                       Operation operation);

  const std::string sceneName;
  engine::Connection sceneCreated;
  engine::Ref<engine::Scene> scene;  // null until the module completes
};

// Returns a module that deactivates a loaded scene, and unloads it a frame later.
std::shared_ptr<ILoadableGameModule> MakeUnloadModule(std::shared_ptr<LoadableScene> outdated,
                                                      std::string loadingMessage);

// A scene with a main component. It has the type T, and belongs to the root object called `rootName`.
template <class T>
class LoadableSceneOf : public LoadableScene {
 public:
  LoadableSceneOf(std::string sceneName, std::string rootName, float loadingWeight, std::string loadingMessage = {})
      : LoadableScene(std::move(sceneName), loadingWeight, std::move(loadingMessage)), rootName(std::move(rootName)) {}

  // Calls the function with the main component, just before the module completes.
  void WhenFound(std::function<void(T&)> function) { Listen(onFound, std::move(function)); }
  engine::Ref<T> Object() const { return object; }  // the main component; null until it has been found

 protected:
  void FindObjects(engine::Scene& scene) override;

 private:
  const std::string rootName;
  engine::Event<T&> onFound;
  engine::Ref<T> object;
};

// These throw unless there is exactly one such root object or component.
engine::Object& FindRoot(const engine::Scene& scene, const std::string& name);
void CheckComponents(size_t count, const std::string& rootName, std::string_view type);

template <class T>
void LoadableSceneOf<T>::FindObjects(engine::Scene& scene) {
  const std::vector<T*> found = FindRoot(scene, rootName).template All<T>();
  CheckComponents(found.size(), rootName, engine::FullTypeName<T>());
  object = found.front();
  onFound.Raise(*object);
}

}  // namespace loading
