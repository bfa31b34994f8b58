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

void Component::StopRoutines() {
  if (routines > 0) World::Current().routines.StopAll(*this);
}

// Destroys a single component. If a whole object is destroyed, it deactivates and shuts down all of its components.
void Component::DestroyNow() {
  if (destroyed) return;
  SetEnabled(false);
  ShutDown();
  World::Current().ownersOfDestroyed.push_back(owner);
}

void Component::ShutDown() {
  if (destroyed) return;
  if (wasCreated) Run(&Component::OnDestroy, "OnDestroy");
  destroyed = true;  // may still be running, if this happens while its object is being deactivated; Refresh ends that
  StopRoutines();
  StopListening();
  ClearRefs();
  World::Current().updateListsHaveDestroyed = true;
}

}  // namespace engine
