#include "engine/scene/World.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/core/MainThread.h"
#include "engine/core/PerWorld.h"
#include "engine/core/Time.h"

namespace engine {

World::World(bool steppedClock) {
  if (current) throw std::logic_error("There is already a world");
  current = this;
  ++detail::currentWorld;
  Time::Restart(steppedClock);
  AddScene("Persistent");
  AddScene("Main");
}

World::~World() {
  End();
  current = nullptr;
}

void World::End() {
  ending = true;
  while (!scenes.empty()) RemoveScene(*scenes.back());
  FreeDestroyed();
  MainThread::DropPosted();
}

World& World::Current() {
  if (!current) throw std::logic_error("There is no world");
  return *current;
}

// Frame

void World::Frame(double realSeconds) {
  Time::Advance(realSeconds);
  onInput.RaiseSafely();
  MainThread::RunPosted();
  FinishLoads();

  RunFixedSteps();
  UpdateAll(updating, "OnUpdate", [](Component& component) { component.OnUpdate(); });
  routines.RunFrame();
  UpdateAll(updatingLate, "OnLateUpdate", [](Component& component) { component.OnLateUpdate(); });
  onLayout.RaiseSafely();
  StartComponents();  // the updates above may have added some, which have to start before they are displayed
  routines.RunFrameEnd();

  DestroyDueObjects();
  RemoveUnloadedScenes();
  FreeDestroyed();
}

void World::RunFixedSteps() {
  fixedTime += Time::Delta();
  while (fixedTime >= Time::fixedStep) {
    fixedTime -= Time::fixedStep;
    UpdateAll(updatingFixed, "OnFixedUpdate", [](Component& component) { component.OnFixedUpdate(); });
    routines.RunFixedStep();
  }
}

template <class Hook>
void World::UpdateAll(const std::vector<Component*>& list, std::string_view name, Hook hook) {
  StartComponents();  // those that were added since the last updates, because OnStart comes before any update
  const size_t count = list.size();  // components added during this loop have to wait for the next one
  for (size_t i = 0; i < count; ++i) {
    Component& component = *list[i];
    if (!component.running || component.lifeStage != Component::LifeStage::Started) continue;
    try {
      hook(component);
    } catch (...) {
      WriteException(std::current_exception(),
                     fmt::format("{}.{} of {}", component.Class().Name(), name, component.Owner().Path()));
    }
  }
}

void World::AddToUpdateLists(Component& component) {
  const ComponentClass& type = component.Class();
  if (type.updates) updating.push_back(&component);
  if (type.updatesLate) updatingLate.push_back(&component);
  if (type.updatesFixed) updatingFixed.push_back(&component);
}

void World::StartComponents() {
  for (size_t i = 0; i < starting.size(); ++i) starting[i]->Start();  // OnStart may add further components
  starting.clear();
}

// Destruction

void World::DestroyDueObjects() {
  for (size_t i = 0; i < pendingDestroys.size(); ++i) {  // hooks of a destroyed object may add further ones
    const PendingDestroy& pending = pendingDestroys[i];
    if (pending.object && pending.time <= Time::Now()) pending.object->DestroyNow();
  }
  // References to destroyed objects are null.
  std::erase_if(pendingDestroys, [](const PendingDestroy& pending) { return !pending.object; });
}

void World::FreeDestroyed() {
  if (destroyedObjects.empty()) return;
  for (auto* list : {&starting, &updating, &updatingLate, &updatingFixed}) {
    std::erase_if(*list, [](const Component* component) { return component->IsDestroyed(); });
  }

  // Destructors may destroy further objects. So that these can be added to the member meanwhile, free the objects from
  // a list of their own. The new ones are freed at the end of the next frame.
  std::vector<std::unique_ptr<Object>> freed;
  freed.swap(destroyedObjects);
  freed.clear();
}

// Scenes

Scene& World::AddScene(std::string name) {
  Scene& scene = *scenes.emplace_back(std::make_unique<Scene>(std::move(name)));
  scene.awake = true;
  return scene;
}

Scene& World::Main() {
  return *scenes.at(1);  // the first after the persistent one
}

void World::MakePersistent(Object& root) {
  root.SetParent(nullptr);
  if (root.scene == &PersistentScene()) return;
  std::unique_ptr<Object> self = root.Detach();
  root.SetScene(PersistentScene());
  PersistentScene().roots.push_back(std::move(self));
}

Operation<Ref<Scene>> World::LoadScene(std::string name, std::function<void(Scene&)> setUp) {
  return loads.emplace_back(Load{.name = std::move(name), .setUp = std::move(setUp)}).operation;
}

void World::ReplaceScenes(std::string name) {
  for (Load& load : loads) load.operation.Fail(fmt::format("\"{}\" was replaced by \"{}\"", load.name, name));
  loads.clear();
  loads.push_back(Load{.name = std::move(name), .replacesOthers = true});
}

void World::FinishLoads() {
  // Hooks of the new scenes may request further loads. These aren't due before the next frame.
  for (Load& load : loads) load.isDue = true;
  while (!loads.empty() && loads.front().isDue) {
    Load load = std::move(loads.front());
    loads.erase(loads.begin());
    FinishLoad(std::move(load));
  }
}

void World::FinishLoad(Load load) {
  try {
    load.operation.Succeed(BuildAndActivate(load));
  } catch (const std::exception& error) {
    const std::string message = fmt::format("Scene \"{}\": {}", load.name, error.what());
    if (load.replacesOthers) throw std::runtime_error(message);
    load.operation.Fail(message);
  }
}

Ref<Scene> World::BuildAndActivate(const Load& load) {
  auto built = std::make_unique<Scene>(load.name);
  buildScene(load.name, *built);
  if (load.replacesOthers) {
    while (scenes.size() > 1) RemoveScene(*scenes.back());
  }
  Ref<Scene> scene = *scenes.emplace_back(std::move(built));
  Activate(*scene);
  if (load.setUp && scene) load.setUp(*scene);  // a hook may have removed it
  return scene;
}

// Runs the first hooks of a new scene. Any of them may remove the scene again.
void World::Activate(Scene& scene) {
  if (prepare) {
    for (size_t i = 0; i < scene.roots.size(); ++i) prepare(*scene.roots[i]);
  }
  scene.awake = true;                  // from now on, its objects can be active
  const Ref<Scene> reference = scene;  // becomes null when the scene is removed
  for (size_t i = 0; i < scene.roots.size(); ++i) {
    scene.roots[i]->Refresh();
    if (!reference) return;
  }
}

void World::Unload(Scene& scene) {
  pendingUnloads.push_back(scene);
}

void World::RemoveUnloadedScenes() {
  while (!pendingUnloads.empty()) {
    const Ref<Scene> scene = pendingUnloads.back();
    pendingUnloads.pop_back();
    if (scene) RemoveScene(*scene);
  }
}

void World::RemoveScene(Scene& scene) {
  while (!scene.roots.empty()) scene.roots.back()->DestroyNow();
  const auto found = std::ranges::find(scenes, &scene, &std::unique_ptr<Scene>::get);
  const std::unique_ptr<Scene> removed = std::move(*found);
  scenes.erase(found);
}

Object* World::Find(std::string_view name) {
  Object* found = nullptr;
  for (auto& scene : scenes) {
    if (!scene->Awake()) continue;
    for (auto& root : scene->roots) {
      root->Walk([&](Object& object) {
        if (!found && object.Name() == name) found = &object;
      });
    }
  }
  return found;
}

}  // namespace engine
