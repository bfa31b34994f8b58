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
  OnInput.RaiseSafely();
  MainThread::RunPosted();
  FinishLoads();

  RunFixedSteps();
  RunStarts();
  RunAll(updating, "OnUpdate", [](Component& component) { component.OnUpdate(); });
  routines.RunFrame();
  RunStarts();
  RunAll(updatingLate, "OnLateUpdate", [](Component& component) { component.OnLateUpdate(); });
  OnLayout.RaiseSafely();
  RunStarts();
  routines.RunFrameEnd();

  DestroyDue();
  FreeDestroyed();
}

void World::RunFixedSteps() {
  fixedTime += Time::Delta();
  while (fixedTime >= Time::fixedStep) {
    fixedTime -= Time::fixedStep;
    RunStarts();
    RunAll(updatingFixed, "OnFixedUpdate", [](Component& component) { component.OnFixedUpdate(); });
    routines.RunFixedStep();
  }
}

template <class Hook>
void World::RunAll(const std::vector<Component*>& list, std::string_view name, Hook hook) {
  const size_t count = list.size();  // components added during this loop have to wait for the next one
  for (size_t i = 0; i < count; ++i) {
    Component& component = *list[i];
    if (!component.ready) continue;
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
  if (type.starts && !component.started)
    starting.push_back(&component);
  else
    component.ready = true;

  if (component.listed) return;
  component.listed = true;
  if (type.updates) updating.push_back(&component);
  if (type.updatesLate) updatingLate.push_back(&component);
  if (type.updatesFixed) updatingFixed.push_back(&component);
}

void World::RunStarts() {
  for (size_t i = 0; i < starting.size(); ++i) {
    Component& component = *starting[i];
    if (component.started || !component.running) continue;
    component.started = component.ready = true;
    component.Run(&Component::OnStart, "OnStart");
  }
  starting.clear();
}

// Destruction

void World::DestroyDue() {
  for (size_t i = 0; i < pendingDestroys.size(); ++i) {
    if (pendingDestroys[i].time > Time::Now()) continue;
    if (Object* object = std::exchange(pendingDestroys[i].object, {}).Get()) object->DestroyNow();
  }
  if (!pendingDestroys.empty())
    std::erase_if(pendingDestroys, [](const PendingDestroy& pending) { return !pending.object; });

  while (!pendingUnloads.empty()) {
    const Ref<Scene> scene = pendingUnloads.back();
    pendingUnloads.pop_back();
    if (scene) RemoveScene(*scene);
  }
}

void World::FreeDestroyed() {
  if (!std::exchange(anyComponentDestroyed, false)) {
    destroyed.clear();
    return;
  }
  for (auto* list : {&starting, &updating, &updatingLate, &updatingFixed}) {
    std::erase_if(*list, [](Component* component) { return component->destroyed; });
  }
  for (Object* object : withDestroyedComponents) {
    object->hasDestroyedComponents = false;
    std::erase_if(object->components, [](auto& component) { return component->destroyed; });
  }
  withDestroyedComponents.clear();
  // Destructors may destroy further objects; those are freed in the next frame.
  const auto freed = std::move(destroyed);
  destroyed.clear();
}

// Scenes

Scene& World::AddScene(std::string name) {
  return *scenes.emplace_back(std::make_unique<Scene>(std::move(name), true));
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

Operation<Ref<Scene>> World::LoadScene(std::string name, LoadMode mode) {
  if (mode == LoadMode::Single) {
    for (Load& load : loads)
      load.operation.Fail(fmt::format("Loading \"{}\" was cancelled by loading \"{}\"", load.name, name));
    loads.clear();
  }
  return loads.emplace_back(Load{std::move(name), mode, {}}).operation;
}

void World::FinishLoads() {
  const size_t count = loads.size();
  for (size_t i = 0; i < count && !loads.empty(); ++i) {
    Load load = std::move(loads.front());
    loads.erase(loads.begin());
    FinishLoad(std::move(load));
  }
}

void World::FinishLoad(Load load) {
  auto built = std::make_unique<Scene>(load.name, false);
  Scene& scene = *built;
  try {
    BuildScene(load.name, scene);
  } catch (...) {
    WriteException(std::current_exception(), fmt::format("Scene \"{}\"", load.name));
    load.operation.Fail(MessageOf(std::current_exception()));
    return;
  }

  if (load.mode == LoadMode::Single) {
    while (scenes.size() > 1) RemoveScene(*scenes.back());
  }
  scenes.push_back(std::move(built));
  for (size_t i = 0; Prepare && i < scene.roots.size(); ++i) Prepare(*scene.roots[i]);
  scene.awake = true;
  const Ref<Scene> loaded = scene;
  for (size_t i = 0; loaded && i < scene.roots.size(); ++i) scene.roots[i]->Refresh();
  load.operation.Succeed(loaded);
  if (loaded) OnSceneLoaded.RaiseSafely(scene, load.mode);
}

void World::Unload(Scene& scene) {
  pendingUnloads.push_back(scene);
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
