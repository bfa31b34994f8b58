#pragma once
#include <string_view>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Ref.h"

namespace engine {

class ComponentClass;
template <class T>
class Description;
class Object;
struct RoutineState;

// Adds behaviour to an object. A component runs while it is enabled and its object is active. So it may begin and stop
// running many times.
//
// Derived classes override the hooks they need, as public functions. They list the fields and functions that content
// may use in
//   static void Describe(engine::Description<Torch>& d);
class Component : public Referable, public Listener {
 public:
  virtual ~Component() = default;

  // Hooks, in the order in which they are called. Owner() is available in all of them, but not in the constructor.
  virtual void OnCreate() {}       // once, when it is about to run for the first time. An exception disables it
  virtual void OnEnable() {}       // each time it begins to run
  virtual void OnStart() {}        // once, before its first update of any kind
  virtual void OnFixedUpdate() {}  // every fixed step of game time while it runs
  virtual void OnUpdate() {}       // every frame while it runs
  virtual void OnLateUpdate() {}   // the same, after OnUpdate of all components
  virtual void OnDisable() {}      // each time it stops running
  virtual void OnDestroy() {}      // once, when its object is destroyed; never without OnCreate

  Object& Owner() const { return *owner; }
  const ComponentClass& Class() const { return *type; }

  void SetEnabled(bool value);  // calls the hooks immediately
  bool Enabled() const { return enabled; }
  bool Running() const { return running; }

  void StopRoutines();

 private:
  friend class Copier;
  friend class Object;
  friend struct RoutineState;
  friend class World;

  // A component goes through these stages once, in this order.
  enum class LifeStage {
    New,        // has never run
    Created,    // gets no updates before its OnStart. Classes without OnStart skip this stage
    Started,    // gets updates while it runs
    Destroyed,  // never runs again. At the end of the frame, the world frees its memory
  };

  bool ShouldRun() const;
  void Refresh();   // begins or stops running. Call after anything has changed that ShouldRun depends on
  void Create();    // when it is about to run for the first time
  void Start();     // before the next updates after it has begun to run
  void ShutDown();  // when its object is destroyed
  bool IsDestroyed() const { return lifeStage == LifeStage::Destroyed; }
  bool Run(void (Component::*hook)(), std::string_view name);  // logs exceptions; returns false if there was one

  Object* owner = nullptr;
  const ComponentClass* type = nullptr;
  LifeStage lifeStage = LifeStage::New;
  bool enabled = true;
  bool running = false;
  std::vector<RoutineState*> routines;  // it is their host. They leave the list when they end
  mutable Component* copy = nullptr;    // the copy of this component while its object is being copied
};

}  // namespace engine
