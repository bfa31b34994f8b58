#include "game/loading/Module.h"

#include <fmt/format.h>

#include "engine/core/Log.h"
#include "engine/core/TypeName.h"
#include "game/loading/Exceptions.h"
#include "game/loading/RoutineHost.h"

namespace loading {

void ILoadableGameModule::Cancel() {
  OnLoadingComplete.DisconnectAll();
  OnLoadingFailed.DisconnectAll();
}

void ILoadableGameModule::RaiseLoadingComplete() {
  try {
    OnLoadingComplete.Raise();
  } catch (...) {
    OnLoadingFailed.Raise(engine::MessageOf(std::current_exception()));
    throw;
  }
}

// DefaultModule

DefaultModule::DefaultModule(float loadingWeight, std::string loadingMessage)
    : loadingMessage(std::move(loadingMessage)), loadingWeight(loadingWeight) {}

void DefaultModule::LoadModule() {
  if (state == State::Loading) throw LoadingPipelineException(typeid(*this), "is already loading");
  if (state == State::Loaded) throw LoadingPipelineException(typeid(*this), "is already loaded");
  loadingProgress = 0;
  state = State::Loading;
  OnLoadingStart.Raise();
}

void DefaultModule::OnModuleLoaded() {
  loadingProgress = 1;
  state = State::Loaded;
  RaiseLoadingComplete();
}

void DefaultModule::Fail(const std::string& error) {
  if (state != State::Loading) return;
  state = State::Unloaded;
  OnLoadingFailed.Raise(error);
}

void DefaultModule::UnloadModule() {
  if (state != State::Loaded) {
    throw std::runtime_error(
        fmt::format("Trying to unload a module of type ({}) that is not loaded", engine::FullTypeName(typeid(*this))));
  }
  loadingProgress = 0;
  state = State::Unloaded;
}

// ActionModule

void ActionModule::LoadModule() {
  DefaultModule::LoadModule();
  const auto count = static_cast<float>(actions.size());
  while (!actions.empty()) {
    SetLoadingProgress(1 - static_cast<float>(actions.size()) / count);
    RunNextAction();
  }
  OnModuleLoaded();
}

void ActionModule::RunNextAction() {
  const std::function<void()> action = std::move(actions.front());
  actions.pop();
  if (action) action();
}

void ActionModule::Cancel() {
  actions = {};
  DefaultModule::Cancel();
}

// RoutineActionModule

void RoutineActionModule::LoadModule() {
  DefaultModule::LoadModule();
  Run(RoutineHost::Instance(), std::static_pointer_cast<RoutineActionModule>(shared_from_this()));
}

engine::Routine RoutineActionModule::Run(engine::Component&, std::shared_ptr<RoutineActionModule> self) {
  const auto count = static_cast<float>(self->actions.size());
  while (!self->actions.empty()) {
    self->SetLoadingProgress(1 - static_cast<float>(self->actions.size()) / count);
    try {
      self->RunNextAction();
    } catch (...) {
      engine::WriteException(std::current_exception(), "Loading");
      self->Fail(engine::MessageOf(std::current_exception()));
      co_return;
    }
    co_await engine::EndOfFrame();
  }
  self->OnModuleLoaded();
}

// RoutineModule

RoutineModule::RoutineModule(float loadingWeight, std::string loadingMessage, std::function<engine::Routine()> begin)
    : DefaultModule(loadingWeight, std::move(loadingMessage)), begin(std::move(begin)) {}

void RoutineModule::LoadModule() {
  DefaultModule::LoadModule();
  Run(RoutineHost::Instance(), std::static_pointer_cast<RoutineModule>(shared_from_this()));
}

void RoutineModule::Cancel() {
  if (work) work->Stop();
  DefaultModule::Cancel();
}

engine::Routine RoutineModule::Run(engine::Component&, std::shared_ptr<RoutineModule> self) {
  try {
    self->work.emplace(self->begin());
    co_await *self->work;
  } catch (...) {
    engine::WriteException(std::current_exception());
    self->Fail(engine::MessageOf(std::current_exception()));
    co_return;
  }
  self->OnModuleLoaded();
}

}  // namespace loading
