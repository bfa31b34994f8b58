#pragma once
#include <string_view>

#include "engine/core/Event.h"
#include "engine/core/Ref.h"

namespace engine {

class ComponentClass;
template <class T>
class Description;
class Object;

// A piece of behaviour on an object. Derived classes override the hooks they need, publicly, and describe in
//   static void Describe(engine::Description<Torch>& d);
// what content may set and call. The owner is known from the first hook on, not yet in the constructor.
class Component : public Referable, public Listener {
 public:
  virtual ~Component() = default;

  virtual void OnCreate() {}       // once, when the object first becomes active
  virtual void OnEnable() {}       // each time it begins to run
  virtual void OnStart() {}        // once, before its first step of any kind
  virtual void OnFixedUpdate() {}  // at each fixed step of game time
  virtual void OnUpdate() {}       // each frame
  virtual void OnLateUpdate() {}   // each frame, after the OnUpdate of all
  virtual void OnDisable() {}      // each time it stops running
  virtual void OnDestroy() {}      // once, if it was ever created

  Object& Owner() const { return *owner; }
  const ComponentClass& Class() const { return *type; }

  void SetEnabled(bool value);
  bool Enabled() const { return enabled; }
  bool Running() const { return running; }  // enabled, and its object is active

  void StopRoutines();
  void DestroyNow();  // removes this component alone, with its hooks inside the call

 private:
  friend class Copier;
  friend class Object;
  friend class RoutineScheduler;
  friend struct RoutinePromise;
  friend class World;

  void Refresh();  // runs the hooks that bring it to the state it should be in
  void End();
  void Run(void (Component::*hook)(), std::string_view name);

  Object* owner = nullptr;
  const ComponentClass* type = nullptr;
  mutable Component* twin = nullptr;  // the copy, while one is being made
  int routines = 0;
  bool enabled = true;
  bool created = false;
  bool running = false;
  bool started = false;
  bool listed = false;  // stands in the world's lists
  bool ready = false;   // running and started: takes part in the frame
  bool destroyed = false;
};

}  // namespace engine
