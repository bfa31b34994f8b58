#include "engine/scene/Component.h"

#include <fmt/format.h>

#include "engine/core/Log.h"
#include "engine/scene/Object.h"
#include "engine/scene/RoutinePromise.h"
#include "engine/scene/World.h"

namespace engine {

bool Component::Run(void (Component::*hook)(), std::string_view name) {
  try {
    (this->*hook)();
    return true;
  } catch (...) {
    WriteException(std::current_exception(), fmt::format("{}.{} of {}", Class().Name(), name, owner->Path()));
    return false;
  }
}

void Component::SetEnabled(bool value) {
  enabled = value;
  Refresh();
}

bool Component::ShouldRun() const {
  return enabled && owner->active;
}

void Component::Refresh() {
  if (ShouldRun() && lifeStage == LifeStage::New) Create();

  const bool shouldRun = ShouldRun();  // ask again, because OnCreate may have disabled the component
  if (running == shouldRun) return;
  running = shouldRun;
  owner->InvalidateLayout();  // in case the object is part of the interface
  if (running) {
    if (lifeStage == LifeStage::Created) World::Current().starting.push_back(this);
    Run(&Component::OnEnable, "OnEnable");
  } else {
    Run(&Component::OnDisable, "OnDisable");
  }
}

void Component::Create() {
  const bool hasOnStart = type->starts;
  lifeStage = hasOnStart ? LifeStage::Created : LifeStage::Started;
  const bool isReady = Run(&Component::OnCreate, "OnCreate");
  if (!isReady) enabled = false;  // its updates would only log more errors
  World::Current().AddToUpdateLists(*this);
}

void Component::Start() {
  if (!running) return;                         // it has stopped again, and is started after it next begins to run
  if (lifeStage == LifeStage::Started) return;  // it has begun to run twice since the last updates
  lifeStage = LifeStage::Started;
  Run(&Component::OnStart, "OnStart");
}

void Component::ShutDown() {
  if (lifeStage == LifeStage::Destroyed) return;
  // The object is already inactive. Usually, OnDisable was called when it became so. But another component's OnDisable
  // may destroy the object before that, while their common parent is being deactivated.
  Refresh();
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
