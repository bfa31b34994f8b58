#pragma once
#include <string_view>

#include "engine/core/Event.h"
#include "engine/core/Ref.h"

namespace engine {

class ComponentClass;
template <class T>
class Description;
class Object;

// Adds behaviour to an object. Derived classes override the hooks they need, as public functions, and list the fields
// and operations that content may use in
//   static void Describe(engine::Description<Torch>& d);
//
// A component runs while it is enabled and its object is active. Only then does it get updates. Owner() is available in
// all hooks, but not in the constructor.
class Component : public Referable, public Listener {
 public:
  virtual ~Component() = default;

  virtual void OnCreate() {}       // once, when the object first becomes active
  virtual void OnEnable() {}       // each time the component starts running
  virtual void OnStart() {}        // once, before its first update of any kind
  virtual void OnFixedUpdate() {}  // every fixed step of game time
  virtual void OnUpdate() {}       // every frame
  virtual void OnLateUpdate() {}   // every frame, after OnUpdate of all components
  virtual void OnDisable() {}      // each time the component stops running
  virtual void OnDestroy() {}      // once, if OnCreate was called

  Object& Owner() const { return *owner; }
  const ComponentClass& Class() const { return *type; }

  void SetEnabled(bool value);
  bool Enabled() const { return enabled; }
  bool Running() const { return running; }

  void StopRoutines();
  void DestroyNow();  // removes only this component, and runs its hooks immediately

 private:
  friend class Copier;
  friend class Object;
  friend class RoutineScheduler;
  friend struct RoutinePromise;
  friend class World;

  // Begins or ends running if it's time for that, and calls the hooks. Call this after `enabled` has changed, or
  // whether the object is active.
  void Refresh();
  void Start();
  bool GetsUpdates() const { return running && !needsStart; }
  void ShutDown();                                             // the last step of its destruction
  void Run(void (Component::*hook)(), std::string_view name);  // logs exceptions

  Object* owner = nullptr;
  const ComponentClass* type = nullptr;
  mutable Component* copy = nullptr;  // the copy of this component while its object is being copied
  int routines = 0;                   // how many of its routines haven't ended yet

  bool enabled = true;
  bool running = false;
  bool wasCreated = false;       // OnCreate was called
  bool needsStart = false;       // it has an OnStart, which wasn't called yet. Until then, it gets no updates
  bool isInUpdateLists = false;  // the world's lists contain it from the first time it runs until it is destroyed
  bool destroyed = false;        // OnDestroy was called, so it never runs again
};

}  // namespace engine
