/*
 * Loads a scene as a module, and unloads it with another one. `LoadModule` starts the engine's
 * operation and then waits on two paths: the scene event leads to `Finish`, which finds the
 * objects and completes the module, and the routine `ReportFailure` handles an operation that
 * failed. `FindRoot` and `CheckComponents` enforce that a name or type occurs exactly once.
 */
#include "game/loading/LoadableScene.h"

#include <fmt/format.h>

#include "engine/core/Log.h"
#include "game/loading/RoutineHost.h"

namespace loading {

LoadableScene::LoadableScene(std::string sceneName, float loadingWeight, std::string loadingMessage)
    : DefaultModule(loadingWeight, std::move(loadingMessage)), sceneName(std::move(sceneName)) {}

void LoadableScene::LoadModule() {
  engine::World& world = engine::World::Current();
  // Checked before the module's state changes, so the module is still idle after this exception.
  if (!world.HasScene(sceneName)) throw std::invalid_argument(fmt::format("There is no scene \"{}\"", sceneName));
  DefaultModule::LoadModule();

  const Operation operation = world.LoadScene(sceneName, engine::LoadMode::Additive);
  // Success is reported by an event, because that comes before the first update of the new scene. There is no such
  // event for a failure.
  sceneCreated = world.OnSceneLoaded.Connect([this, operation](engine::Scene& created, engine::LoadMode) {
    // Another module may be loading a scene of the same name.
    const bool isOurs = operation.Succeeded() && operation.Value() == &created;
    if (isOurs) Finish(created);
  });
  // The routine holds a shared pointer, so the module lives at least until the operation has
  // ended.
  ReportFailure(RoutineHost::Instance(), std::static_pointer_cast<LoadableScene>(shared_from_this()), operation);
}

void LoadableScene::Finish(engine::Scene& created) {
  const auto self = shared_from_this();  // listeners may release the module
  // Scenes that are loaded later must not lead here again.
  sceneCreated.Disconnect();
  scene = created;
  try {
    FindObjects(created);
  } catch (...) {
    Fail(engine::MessageOf(std::current_exception()));
    throw;  // the world logs it
  }
  // Outside the `try`, because `Complete` itself reports an exception that a listener throws.
  Complete();
}

engine::Routine LoadableScene::ReportFailure(engine::Component&, std::shared_ptr<LoadableScene> self,
                                             Operation operation) {
  co_await operation;
  if (operation.Failed()) self->Fail(operation.Error());
}

void LoadableScene::Deactivate() {
  for (auto& root : scene->Roots()) root->SetActive(false);
}

void LoadableScene::Unload() {
  engine::World::Current().Unload(*scene);
}

// The routine has its own shared pointer, so the outdated module stays alive between the frames
// even if others release it.
static engine::Routine Remove(engine::Component&, std::shared_ptr<LoadableScene> outdated) {
  outdated->Deactivate();
  co_await engine::EndOfFrame();
  outdated->Unload();
  co_await engine::EndOfFrame();  // by then, the scene is gone
}

std::shared_ptr<ILoadableGameModule> MakeUnloadModule(std::shared_ptr<LoadableScene> outdated,
                                                      std::string loadingMessage) {
  constexpr float weight = 5;
  return std::make_shared<RoutineModule>(weight, std::move(loadingMessage), [outdated = std::move(outdated)] {
    return Remove(RoutineHost::Instance(), outdated);
  });
}

engine::Object& FindRoot(const engine::Scene& scene, const std::string& name) {
  engine::Object* found = nullptr;
  // Goes on after the first match, since a second root of that name is an error too.
  for (auto& root : scene.Roots()) {
    if (root->Name() != name) continue;
    if (found)
      throw std::runtime_error(fmt::format("More than one root object \"{}\" found in \"{}\"", name, scene.Name()));
    found = root.get();
  }
  if (!found) throw std::runtime_error(fmt::format("Root object \"{}\" not found in \"{}\"", name, scene.Name()));
  return *found;
}

// For example, a count of 0 gives "No component of type ...", and 2 gives "More than one component
// of type ...".
void CheckComponents(size_t count, const std::string& rootName, std::string_view type) {
  if (count == 1) return;
  const char* problem = count == 0 ? "No" : "More than one";
  throw std::runtime_error(fmt::format("{} component of type \"{}\" found in \"{}\"", problem, type, rootName));
}

}  // namespace loading
