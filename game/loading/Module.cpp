#include "game/loading/Module.h"

#include <fmt/format.h>

#include "engine/core/Log.h"
#include "engine/core/TypeName.h"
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

LoadingPipelineException::LoadingPipelineException(const std::type_info& module, std::string status)
    : std::runtime_error(fmt::format("The module of type \"{}\" {}", engine::FullTypeName(module), status)),
      Module(engine::FullTypeName(module)),
      Status(std::move(status)) {}

LoadingPipelineException::LoadingPipelineException(std::string module, std::string status)
    : std::runtime_error(fmt::format("The module \"{}\" {}", module, status)),
      Module(std::move(module)),
      Status(std::move(status)) {}

LoadingOrderException::LoadingOrderException(std::string targetModule, std::string requiredModule)
    : std::runtime_error(fmt::format("Module \"{}\" must be loaded before \"{}\"", requiredModule, targetModule)),
      TargetModule(std::move(targetModule)),
      RequiredModule(std::move(requiredModule)) {}

DefaultModule::DefaultModule(float loadingWeight, std::string loadingMessage)
    : loadingMessage(std::move(loadingMessage)), loadingWeight(loadingWeight) {}

void DefaultModule::LoadModule() {
  if (isLoading) throw LoadingPipelineException(typeid(*this), "is already loading");
  if (isLoaded) throw LoadingPipelineException(typeid(*this), "is already loaded");
  loadingProgress = 0;
  isLoading = true;
  OnLoadingStart.Raise();
}

void DefaultModule::OnModuleLoaded() {
  loadingProgress = 1;
  isLoading = false;
  isLoaded = true;
  RaiseLoadingComplete();
}

void DefaultModule::Fail(const std::string& error) {
  if (!isLoading) return;
  isLoading = false;
  OnLoadingFailed.Raise(error);
}

void DefaultModule::UnloadModule() {
  if (!isLoaded) {
    throw std::runtime_error(
        fmt::format("Trying to unload a module of type ({}) that is not loaded", engine::FullTypeName(typeid(*this))));
  }
  loadingProgress = 0;
  isLoading = isLoaded = false;
}

void ActionModule::LoadModule() {
  EmptyModule::LoadModule();
  const auto count = static_cast<float>(actions.size());
  while (!actions.empty()) {
    SetLoadingProgress(1 - static_cast<float>(actions.size()) / count);
    CallNext();
  }
  ModuleLoaded();
}

void ActionModule::CallNext() {
  const auto action = std::move(actions.front());
  actions.pop();
  if (action) action();
}

void ActionModule::Cancel() {
  actions = {};
  EmptyModule::Cancel();
}

void RoutineActionModule::LoadModule() {
  EmptyModule::LoadModule();
  Run(RoutineHost::Instance(), std::static_pointer_cast<RoutineActionModule>(shared_from_this()));
}

engine::Routine RoutineActionModule::Run(engine::Component&, std::shared_ptr<RoutineActionModule> self) {
  const auto count = static_cast<float>(self->actions.size());
  while (!self->actions.empty()) {
    self->SetLoadingProgress(1 - static_cast<float>(self->actions.size()) / count);
    try {
      self->CallNext();
    } catch (...) {
      engine::WriteException(std::current_exception(), "Loading");
      self->Fail(engine::MessageOf(std::current_exception()));
      co_return;
    }
    co_await engine::EndOfFrame();
  }
  self->ModuleLoaded();
}

RoutineModule::RoutineModule(float loadingWeight, std::string loadingMessage, std::function<engine::Routine()> begin)
    : EmptyModule(loadingWeight, std::move(loadingMessage)), begin(std::move(begin)) {}

void RoutineModule::LoadModule() {
  EmptyModule::LoadModule();
  Run(RoutineHost::Instance(), std::static_pointer_cast<RoutineModule>(shared_from_this()));
}

void RoutineModule::Cancel() {
  if (work) work->Stop();
  EmptyModule::Cancel();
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
  self->ModuleLoaded();
}

}  // namespace loading
