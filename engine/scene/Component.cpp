#include "engine/scene/Component.h"

#include <fmt/format.h>

#include "engine/core/Log.h"
#include "engine/scene/Object.h"
#include "engine/scene/World.h"

namespace engine {

void Component::Run(void (Component::*hook)(), std::string_view name) {
  try {
    (this->*hook)();
  } catch (...) {
    WriteException(std::current_exception(), fmt::format("{}.{} of {}", Class().Name(), name, owner->Path()));
  }
}

void Component::SetEnabled(bool value) {
  enabled = value;
  if (owner) Refresh();
}

void Component::Refresh() {
  if (owner->active && !wasCreated && !destroyed) {
    wasCreated = true;
    needsStart = type->starts;
    Run(&Component::OnCreate, "OnCreate");
  }

  const bool shouldRun = owner->active && enabled && !destroyed;  // OnCreate may have changed all of these
  if (shouldRun == running) return;
  running = shouldRun;
  owner->InvalidateLayout();  // in case the object is part of the interface
  if (running) {
    World::Current().AddToUpdateLists(*this);
    Run(&Component::OnEnable, "OnEnable");
  } else {
    Run(&Component::OnDisable, "OnDisable");
  }
}

void Component::Start() {
  needsStart = false;
  Run(&Component::OnStart, "OnStart");
}

void Component::StopRoutines() {
  if (routines > 0) World::Current().routines.StopAll(*this);
}

void Component::DestroyNow() {
  if (destroyed) return;
  SetEnabled(false);
  ShutDown();
  World::Current().ownersOfDestroyed.push_back(owner);  // at the end of the frame, the world frees the memory
}

// Called when the component is already disabled, or its object inactive.
void Component::ShutDown() {
  if (destroyed) return;
  Refresh();  // usually a no-op. But if its object is just being deactivated, OnDisable may not have been called yet
  if (wasCreated) Run(&Component::OnDestroy, "OnDestroy");
  destroyed = true;
  StopRoutines();
  StopListening();
  ClearRefs();
  World::Current().updateListsHaveDestroyed = true;
}

}  // namespace engine
