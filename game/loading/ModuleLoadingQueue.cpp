#include "game/loading/ModuleLoadingQueue.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/core/Ref.h"
#include "engine/core/TypeName.h"

namespace loading {

namespace {

std::string Described(const char* text, const ILoadableGameModule& module) {
  return fmt::format(fmt::runtime(text), engine::FullTypeName(typeid(module)));
}

}  // namespace

// Filling it

void ModuleLoadingQueue::AddModule(Module module, bool silent) {
  if (!module) throw engine::MissingObject("There is no module to add to the queue");
  if (std::ranges::find(loaded, module, &LoadableModuleStatus::module) != loaded.end()) {
    throw std::runtime_error(Described("Trying to add a module of type ({}) that is loaded already", *module));
  }
  if (IsQueued(module)) {
    throw std::runtime_error(Described("Trying to add a module of type ({}) that is in the queue already", *module));
  }
  CheckWeight(module);

  isLoaded = isSilentLoaded = false;
  if (silent) return silentModules.push_back(std::move(module));
  modules.push_back(std::move(module));
  currentModule.silent = false;
  RecalculateWeights();
}

void ModuleLoadingQueue::ForceModule(const Module& module) {
  if (!module) throw engine::MissingObject("There is no module to force into the queue");
  if (std::ranges::find(loaded, module, &LoadableModuleStatus::module) != loaded.end()) {
    throw std::runtime_error(Described("Trying to force a module of type ({}) that is loaded already", *module));
  }
  CheckWeight(module);

  if (currentModule.module && currentModule.silent) {
    currentModule.silent = false;
    RecalculateWeights();
    if (currentModule.module == module) return BeginVisible();
  }
  if (std::ranges::find(modules, module) != modules.end()) return;

  std::erase(silentModules, module);
  modules.push_back(module);
  RecalculateWeights();
  if (!isSilentLoading)
    LoadModule();
  else if (isLoaded)
    BeginVisible();
}

bool ModuleLoadingQueue::IsQueued(const Module& module) const {
  return currentModule.module == module || std::ranges::find(modules, module) != modules.end() ||
         std::ranges::find(silentModules, module) != silentModules.end();
}

void ModuleLoadingQueue::CheckWeight(const Module& module) const {
  if (module->LoadingWeight() > 0) return;
  throw std::runtime_error(Described("Module of type {} has invalid loading weight", *module));
}

// Loading

void ModuleLoadingQueue::LoadModule() {
  if (modules.empty() && silentModules.empty()) throw LoadingPipelineException(typeid(*this), "has no modules");
  if (isSilentLoading) throw LoadingPipelineException(typeid(*this), "is loading already");
  if (isSilentLoaded) throw LoadingPipelineException(typeid(*this), "is loaded already");
  BeginVisible();
  TakeNext();
}

void ModuleLoadingQueue::BeginVisible() {
  loadingProgress = 0;
  isLoading = isSilentLoading = true;
  isLoaded = isSilentLoaded = false;
  OnLoadingStart.Raise();
}

void ModuleLoadingQueue::TakeNext() {
  const auto self = shared_from_this();  // whoever hears of an end may let the queue go
  const bool wasVisible = FinishCurrent();
  if (!modules.empty()) return TakeFrom(modules, false);
  if (wasVisible) {
    isLoaded = true;
    isLoading = false;
    RaiseLoadingComplete();
    return TakeNext();  // its listeners may have added more
  }
  if (!silentModules.empty()) return TakeFrom(silentModules, true);
  isSilentLoaded = true;
  isSilentLoading = false;
}

bool ModuleLoadingQueue::FinishCurrent() {
  currentComplete.Disconnect();
  currentFailed.Disconnect();
  const LoadableModuleStatus finished = std::exchange(currentModule, {});
  if (!finished.module) return false;
  loaded.push_back(finished);
  if (!finished.silent) loadedWeightsSum += finished.module->LoadingWeight();
  return !finished.silent;
}

void ModuleLoadingQueue::TakeFrom(std::deque<Module>& lane, bool silent) {
  const Module next = lane.front();
  lane.pop_front();
  currentModule = {next, silent};
  currentComplete = next->OnLoadingComplete.Connect([this] { TakeNext(); });
  currentFailed = next->OnLoadingFailed.Connect([this](const std::string& error) { Stop(error); });
  try {
    next->LoadModule();
  } catch (...) {
    engine::WriteException(std::current_exception(), engine::FullTypeName(typeid(*next)));
    if (currentModule.module == next) Stop(engine::MessageOf(std::current_exception()));
  }
}

void ModuleLoadingQueue::Stop(const std::string& error) {
  const auto self = shared_from_this();
  currentComplete.Disconnect();
  currentFailed.Disconnect();
  currentModule = {};
  isLoading = isSilentLoading = false;
  OnLoadingFailed.Raise(error);
}

void ModuleLoadingQueue::Cancel() {
  ILoadableGameModule::Cancel();
  modules.clear();
  silentModules.clear();
  if (currentModule.module) currentModule.module->Cancel();
  currentModule = {};
  isLoading = isSilentLoading = false;
}

void ModuleLoadingQueue::UnloadModule() {
  if (!isSilentLoaded) {
    throw std::runtime_error(Described("Trying to unload a module of type ({}) that is not loaded", *this));
  }
  for (const LoadableModuleStatus& status : loaded) status.module->UnloadModule();
  loaded.clear();
}

void ModuleLoadingQueue::UnloadModule(const Module& module) {
  if (!module) throw engine::MissingObject("There is no module to unload from the queue");
  const auto entry = std::ranges::find(loaded, module, &LoadableModuleStatus::module);
  if (!isSilentLoaded || entry == loaded.end()) {
    const ILoadableGameModule& missing = isSilentLoaded ? *module : *this;
    throw std::runtime_error(Described("Trying to unload a module of type ({}) that is not loaded", missing));
  }
  loaded.erase(entry);
  module->UnloadModule();
}

// What the loading screen shows

const std::string& ModuleLoadingQueue::LoadingMessage() const {
  static const std::string none;
  return isSilentLoading && currentModule.module ? currentModule.module->LoadingMessage() : none;
}

float ModuleLoadingQueue::LoadingProgress() {
  if (isSilentLoaded) return 1;
  if (!isSilentLoading || weightsSum == 0) return 0;
  loadingProgress = std::max(loadingProgress, (loadedWeightsSum + CurrentPart()) / weightsSum);
  return loadingProgress;
}

float ModuleLoadingQueue::CurrentPart() const {
  if (!currentModule.module || currentModule.silent) return 0;
  return currentModule.module->LoadingWeight() * std::clamp(currentModule.module->LoadingProgress(), 0.0f, 1.0f);
}

// What was shown so far stays; what is left to load shares the rest of the bar.
void ModuleLoadingQueue::RecalculateWeights() {
  if (loadingProgress == 1) loadedWeightsSum = loadingProgress = 0;
  const bool counted = currentModule.module && !currentModule.silent;
  const float currentWeight = counted ? currentModule.module->LoadingWeight() : 0;
  float remaining = currentWeight - CurrentPart();
  for (const Module& module : modules) remaining += module->LoadingWeight();
  weightsSum = remaining / (1 - loadingProgress);
  loadedWeightsSum = weightsSum - remaining - CurrentPart();
}

}  // namespace loading
