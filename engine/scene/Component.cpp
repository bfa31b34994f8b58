#include "engine/scene/Component.h"

#include <fmt/format.h>

#include "engine/core/Log.h"
#include "engine/scene/Object.h"
#include "engine/scene/RoutinePromise.h"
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
  Refresh();
}

void Component::Refresh() {
  const auto shouldRun = [this] { return enabled && owner->active; };

  if (lifeStage == LifeStage::New && shouldRun()) {
    lifeStage = type->starts ? LifeStage::Created : LifeStage::Started;
    Run(&Component::OnCreate, "OnCreate");
    World::Current().AddToUpdateLists(*this);
  }

  if (running == shouldRun()) return;  // also if OnCreate has just deactivated the object
  running = !running;
  owner->InvalidateLayout();  // in case the object is part of the interface
  if (running) {
    if (lifeStage == LifeStage::Created) World::Current().starting.push_back(this);
    Run(&Component::OnEnable, "OnEnable");
  } else {
    Run(&Component::OnDisable, "OnDisable");
  }
}

// The world calls this before the next updates. By then, the component may have stopped running. It then starts when it
// runs again. If it does so before the next updates, this is called twice.
void Component::Start() {
  if (!running || lifeStage != LifeStage::Created) return;
  lifeStage = LifeStage::Started;
  Run(&Component::OnStart, "OnStart");
}

void Component::ShutDown() {
  if (lifeStage == LifeStage::Destroyed) return;
  Refresh();  // calls OnDisable, if the object was destroyed before that could happen
  if (lifeStage != LifeStage::New) Run(&Component::OnDestroy, "OnDestroy");
  lifeStage = LifeStage::Destroyed;
  StopRoutines();
  StopListening();
  ClearRefs();
}

void Component::StopRoutines() {
  while (!routines.empty()) routines.back()->End();  // removes it from the list
}

}  // namespace engine
