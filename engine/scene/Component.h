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
// Owner() is available in all hooks, but not in the constructor.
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
  bool Running() const { return running; }  // enabled, and the object is active

  void StopRoutines();
  void DestroyNow();  // removes only this component, and runs its hooks immediately

 private:
  friend class Copier;
  friend class Object;
  friend class RoutineScheduler;
  friend struct RoutinePromise;
  friend class World;

  void Refresh();  // updates `running` and calls the hooks for that change
  void End();      // calls OnDestroy and clears all references; the memory is freed at the end of the frame
  void Run(void (Component::*hook)(), std::string_view name);

  Object* owner = nullptr;
  const ComponentClass* type = nullptr;
  mutable Component* copy = nullptr;  // the copy of this component while its object is being copied
  int routines = 0;
  bool enabled = true;
  bool created = false;
  bool running = false;
  bool started = false;
  bool listed = false;  // is in the world's update lists
  bool ready = false;   // running and started, so it gets updates
  bool destroyed = false;
};

}  // namespace engine
