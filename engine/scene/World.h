#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Operation.h"
#include "engine/scene/RoutineScheduler.h"
#include "engine/scene/Scene.h"

namespace engine {

// Contains all scenes and runs the frame. There is only one world at a time. A new one resets the clocks and all
// PerWorld variables.
//
// Components update in the order in which their OnCreate finished, wherever they are in the scene. They keep their
// position in this order while they don't run. So a monster that was in a pool for a while still updates before those
// that were created after it. Components that are created during an update wait for the next one. Routines have an
// order of their own: see `RoutineScheduler.h`. Fights depend on both orders. If one changes, the same seed leads to a
// different fight.
//
// Objects that are destroyed stop working immediately. Their memory is freed at the end of the frame, because code that
// is still running may belong to them.
class World {
 public:
  explicit World(bool steppedClock);  // see Time
  ~World();
  void End();  // destroys all objects. Call it while everything that they use still exists
  static World& Current();
  static bool Exists() { return current != nullptr; }
  // False while the world is being shut down, so that hooks can detect it.
  static bool Running() { return current && !current->ending; }

  void Frame(double realSeconds);

  // Called for each root of a loaded scene and for each copy, before any of their hooks run, to inject dependencies.
  std::function<void(Object& root)> prepare;

  // Scenes are loaded at the start of the next frame.
  std::function<void(const std::string& name, Scene& scene)> buildScene;  // Assets sets this to read them from content
  // Adds a scene to the others. `setUp` is called before its first update; if that throws, the load has failed.
  Operation<Ref<Scene>> LoadScene(std::string name, std::function<void(Scene&)> setUp = {});
  // Replaces all scenes except the persistent one, and cancels all other loads. If the new scene can't be loaded, there
  // is nothing left to run, and `Frame` throws.
  void ReplaceScenes(std::string name);
  void Unload(Scene& scene);  // takes effect at the end of the frame
  Scene& AddScene(std::string name);
  Scene& PersistentScene() { return *scenes.front(); }  // its objects survive every load
  Scene& Main();                                        // the default scene for objects without a parent
  void MakePersistent(Object& root);
  const std::vector<std::unique_ptr<Scene>>& Scenes() const { return scenes; }

  // Searching in all scenes, except for one whose objects are still being prepared
  Object* Find(std::string_view name);
  template <class T>
  std::vector<T*> All();  // includes inactive ones

  // Hooks for other parts of the engine
  Event<> onInput;   // at the start of the frame
  Event<> onLayout;  // after OnLateUpdate

 private:
  friend class Component;
  friend class Object;
  friend struct RoutinePromise;

  struct Load {
    std::string name;
    std::function<void(Scene&)> setUp;  // may be empty
    bool replacesOthers = false;
    Operation<Ref<Scene>> operation = {};
    bool isDue = false;
  };
  struct PendingDestroy {
    Ref<Object> object;
    double time;
  };

  // Updates
  void AddToUpdateLists(Component& component);
  void StartComponents();
  void RunFixedSteps();
  template <class Hook>
  void UpdateAll(const std::vector<Component*>& list, std::string_view name, Hook hook);

  // Scenes
  void FinishLoads();
  void FinishLoad(Load load);
  Ref<Scene> BuildAndActivate(const Load& load);
  void Activate(Scene& scene);
  void RemoveUnloadedScenes();
  void RemoveScene(Scene& scene);

  // Destruction
  void DestroyDueObjects();
  void FreeDestroyed();

  std::vector<std::unique_ptr<Scene>> scenes;
  std::vector<Load> loads;
  std::vector<Ref<Scene>> pendingUnloads;

  // The components that have OnUpdate, OnLateUpdate or OnFixedUpdate, in the order in which they update
  std::vector<Component*> updating, updatingLate, updatingFixed;
  std::vector<Component*> starting;  // those whose OnStart has to be called before the next updates
  RoutineScheduler routines;
  double fixedTime = 0;  // game time since the last fixed step

  // Objects that Destroy was called for. They live until their time has come.
  std::vector<PendingDestroy> pendingDestroys;

  // Objects that were destroyed in this frame. Their memory is freed at its end.
  std::vector<std::unique_ptr<Object>> destroyedObjects;

  bool ending = false;

  inline static World* current = nullptr;
};

template <class T>
std::vector<T*> World::All() {
  std::vector<T*> found;
  for (auto& scene : scenes) {
    if (!scene->Awake()) continue;
    for (auto& root : scene->Roots()) {
      for (T* match : root->AllInSubtree<T>()) found.push_back(match);
    }
  }
  return found;
}

}  // namespace engine
