#include "game/loading/ModuleLoadingQueue.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/core/Ref.h"
#include "engine/core/TypeName.h"

namespace loading {

namespace {

std::string WithTypeName(const char* text, const ILoadableGameModule& module) {
  return fmt::format(fmt::runtime(text), engine::FullTypeName(typeid(module)));
}

}  // namespace

// Adding modules

void ModuleLoadingQueue::AddModule(Module module) {
  if (!module) throw engine::MissingObject("Can't add a null module to the queue");
  if (std::ranges::find(loaded, module) != loaded.end())
    throw std::runtime_error(WithTypeName("Trying to add a module of type ({}) that is already loaded", *module));
  if (currentModule == module || std::ranges::find(modules, module) != modules.end())
    throw std::runtime_error(WithTypeName("Trying to add a module of type ({}) that is already in the queue", *module));
  if (!(module->LoadingWeight() > 0))
    throw std::runtime_error(WithTypeName("Module of type {} has invalid loading weight", *module));

  isLoaded = false;
  modules.push_back(std::move(module));
  RecalculateWeights();
}

// Loading

void ModuleLoadingQueue::LoadModule() {
  if (modules.empty()) throw LoadingPipelineException(typeid(*this), "has no modules");
  if (isRunning) throw LoadingPipelineException(typeid(*this), "is already loading");
  loadingProgress = 0;
  isLoading = isRunning = true;
  OnLoadingStart.Raise();
  Advance();
}

void ModuleLoadingQueue::Advance() {
  const auto self = shared_from_this();  // listeners may release the queue when it ends
  if (FinishCurrent() && modules.empty()) {
    isLoaded = true;
    isLoading = false;
    RaiseLoadingComplete();
  }
  isRunning = !modules.empty();  // listeners may have added more modules
  if (isRunning) StartNext();
}

bool ModuleLoadingQueue::FinishCurrent() {
  currentComplete.Disconnect();
  currentFailed.Disconnect();
  const Module finished = std::exchange(currentModule, nullptr);
  if (!finished) return false;
  loaded.push_back(finished);
  loadedWeightsSum += finished->LoadingWeight();
  return true;
}

void ModuleLoadingQueue::StartNext() {
  const Module next = modules.front();
  modules.pop_front();
  currentModule = next;
  currentComplete = next->OnLoadingComplete.Connect([this] { Advance(); });
  currentFailed = next->OnLoadingFailed.Connect([this](const std::string& error) { Stop(error); });
  try {
    next->LoadModule();
  } catch (...) {
    engine::WriteException(std::current_exception(), engine::FullTypeName(typeid(*next)));
    if (currentModule == next) Stop(engine::MessageOf(std::current_exception()));
  }
}

void ModuleLoadingQueue::Stop(const std::string& error) {
  const auto self = shared_from_this();
  currentComplete.Disconnect();
  currentFailed.Disconnect();
  currentModule = nullptr;
  isLoading = isRunning = false;
  OnLoadingFailed.Raise(error);
}

void ModuleLoadingQueue::Cancel() {
  ILoadableGameModule::Cancel();
  modules.clear();
  if (currentModule) currentModule->Cancel();
  currentModule = nullptr;
  isLoading = isRunning = false;
}

void ModuleLoadingQueue::UnloadModule() {
  if (!isLoaded)
    throw std::runtime_error(WithTypeName("Trying to unload a module of type ({}) that is not loaded", *this));
  for (const Module& module : loaded) module->UnloadModule();
  loaded.clear();
}

void ModuleLoadingQueue::UnloadModule(const Module& module) {
  if (!module) throw engine::MissingObject("Can't unload a null module from the queue");
  const auto entry = std::ranges::find(loaded, module);
  if (!isLoaded || entry == loaded.end()) {
    const ILoadableGameModule& missing = isLoaded ? *module : *this;
    throw std::runtime_error(WithTypeName("Trying to unload a module of type ({}) that is not loaded", missing));
  }
  loaded.erase(entry);
  module->UnloadModule();
}

// Progress

const std::string& ModuleLoadingQueue::LoadingMessage() const {
  static const std::string none;
  return currentModule ? currentModule->LoadingMessage() : none;
}

float ModuleLoadingQueue::LoadingProgress() {
  if (isLoaded) return 1;
  if (!isRunning || weightsSum == 0) return 0;
  loadingProgress = std::max(loadingProgress, (loadedWeightsSum + CurrentLoadedWeight()) / weightsSum);
  return loadingProgress;
}

float ModuleLoadingQueue::CurrentLoadedWeight() const {
  if (!currentModule) return 0;
  return currentModule->LoadingWeight() * std::clamp(currentModule->LoadingProgress(), 0.0f, 1.0f);
}

// Keeps the progress shown so far, and distributes the remaining modules over the rest of the bar.
void ModuleLoadingQueue::RecalculateWeights() {
  if (loadingProgress == 1) loadingProgress = 0;  // the bar is full, so start a new one
  const float currentWeight = currentModule ? currentModule->LoadingWeight() : 0;
  float remaining = currentWeight - CurrentLoadedWeight();
  for (const Module& module : modules) remaining += module->LoadingWeight();
  weightsSum = remaining / (1 - loadingProgress);
  loadedWeightsSum = weightsSum - remaining - CurrentLoadedWeight();
}

}  // namespace loading
