#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Operation.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Scene.h"

namespace engine {

enum class LoadMode { Single, Additive };

// All that lives: the scenes, and the order of a frame. There is one at a time; a new one starts with fresh clocks,
// and what classes keep for everybody is as at the program's start.
class World {
 public:
  explicit World(bool steppedClock);
  ~World();
  void End();  // nothing is left of it. Its owner calls it while everything that the objects use is still there
  static World& Current();
  static bool Exists() { return current != nullptr; }
  // False while the world is being taken down: hooks of objects that go with it can tell.
  static bool Running() { return current && !current->ending; }

  void Frame(double realSeconds);

  // Gives a new root or copy what it needs from outside, before any hook of it runs.
  std::function<void(Object& root)> Prepare;

  // Scenes
  std::function<bool(const std::string& name)> HasScene;
  std::function<void(const std::string& name, Scene& scene)> BuildScene;
  // Ends in a later frame. Single replaces all scenes but the lasting one, and cancels loads still under way.
  Operation<Ref<Scene>> LoadScene(std::string name, LoadMode mode);
  void Unload(Scene& scene);  // at the end of the frame
  Scene& AddScene(std::string name);
  Scene& Lasting() { return *scenes.front(); }  // what stands here survives every load
  Scene& Main();                                // where objects without a parent go
  void MakeLasting(Object& root);
  const std::vector<std::unique_ptr<Scene>>& Scenes() const { return scenes; }
  Event<Scene&, LoadMode> OnSceneLoaded;

  // In all scenes
  Object* Find(std::string_view name);
  template <class T>
  std::vector<T*> All();  // inactive ones too

  // Where other parts of the engine join the frame
  Event<> OnInput;   // first of all
  Event<> OnLayout;  // after the late updates

 private:
  friend class Component;
  friend class Object;
  friend struct RoutinePromise;
  friend class Routine;

  struct Load {
    std::string name;
    LoadMode mode;
    Operation<Ref<Scene>> operation;
  };
  struct Farewell {
    Ref<Object> object;
    double time;
  };

  void FinishLoads();
  void FinishLoad(Load load);
  void RemoveScene(Scene& scene);
  void Enlist(Component& component);
  void RunStarts();
  void RunFixedSteps();
  template <class Hook>
  void RunAll(const std::vector<Component*>& list, std::string_view name, Hook hook);
  void DestroyDue();
  void FreeDestroyed();

  std::vector<std::unique_ptr<Scene>> scenes;
  std::vector<Load> loads;
  std::vector<Ref<Scene>> leaving;

  // In the order of first activation.
  std::vector<Component*> starting, updating, updatingLate, updatingFixed;
  RoutineScheduler routines;
  double fixedTime = 0;

  std::vector<Farewell> farewells;
  std::vector<std::unique_ptr<Object>> destroyed;  // their memory stays until the frame ends
  std::vector<Object*> untidy;                     // have lost single components
  bool anyDestroyed = false;
  bool ending = false;

  inline static World* current = nullptr;
};

template <class T>
std::vector<T*> World::All() {
  std::vector<T*> found;
  for (auto& scene : scenes) {
    if (!scene->Awake()) continue;
    for (auto& root : scene->Roots()) {
      for (T* one : root->AllBelow<T>()) found.push_back(one);
    }
  }
  return found;
}

}  // namespace engine
