/*
 * Runs the added modules strictly one at a time. LoadModule starts the first; its completion event
 * leads to FinishCurrent, which starts the next or, if none is left, notifies the queue's own
 * listeners. A failure event or an exception leads to Fail, which ends the run but leaves the
 * waiting modules in place. The state, the waiting modules and the current one together determine
 * the progress that is shown.
 */
#include "game/loading/ModuleLoadingQueue.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/core/Ref.h"
#include "engine/core/TypeName.h"

namespace loading {

namespace {

std::string WithTypeName(const char* text, const ILoadableGameModule& module) {
  // Since modules are polymorphic, typeid gives the actual class behind the reference, not the
  // interface.
  return fmt::format(fmt::runtime(text), engine::FullTypeName(typeid(module)));
}

}  // namespace

// Adding modules

void ModuleLoadingQueue::AddModule(Module module) {
  if (!module) throw engine::MissingObject("Can't add a null module to the queue");
  if (std::ranges::find(loaded, module) != loaded.end())
    throw std::runtime_error(WithTypeName("Trying to add a module of type ({}) that is already loaded", *module));
  // The current module has already left the waiting list, so it is compared separately.
  if (currentModule == module || std::ranges::find(modules, module) != modules.end())
    throw std::runtime_error(WithTypeName("Trying to add a module of type ({}) that is already in the queue", *module));
  // The negated comparison also rejects NaN, which "<= 0" would let through.
  if (!(module->LoadingWeight() > 0))
    throw std::runtime_error(WithTypeName("Module of type {} has invalid loading weight", *module));

  modules.push_back(std::move(module));
  // Comes after the insertion, so that the remaining weight includes the new module.
  bar.ShareRest(RemainingWeight());
}

// Loading

void ModuleLoadingQueue::LoadModule() {
  if (modules.empty()) throw std::logic_error(WithTypeName("The module of type \"{}\" has no modules", *this));
  if (IsRunning()) throw std::logic_error(WithTypeName("The module of type \"{}\" is already loading", *this));
  const auto self = shared_from_this();  // the first module may release the queue
  bar.Restart();
  state = State::Loading;
  OnLoadingStart.Raise();
  // Cancel empties the list, and StartNext must not take the front of an empty one.
  const bool wasCancelled = modules.empty();  // by a listener
  if (!wasCancelled) StartNext();
}

void ModuleLoadingQueue::StartNext() {
  state = State::Loading;
  const Module next = modules.front();
  modules.pop_front();
  currentModule = next;
  // Both connections must exist before the module starts, or an event raised during its LoadModule
  // would be missed.
  currentComplete = next->OnLoadingComplete.Connect([this] { FinishCurrent(); });
  currentFailed = next->OnLoadingFailed.Connect([this](const std::string& error) { Fail(error); });
  try {
    next->LoadModule();  // may complete immediately
  } catch (...) {
    engine::WriteException(std::current_exception(), "Loading");
    // The module may have reported its completion or failure before the exception. Then it isn't current any more.
    const bool isStillCurrent = currentModule == next;
    if (isStillCurrent) Fail(engine::MessageOf(std::current_exception()));
  }
}

void ModuleLoadingQueue::FinishCurrent() {
  const auto self = shared_from_this();  // listeners may release the queue
  // Must precede ForgetCurrent, which resets the pointer.
  loaded.push_back(currentModule);
  ForgetCurrent();
  if (!modules.empty()) return StartNext();

  // This state still counts as running, so a listener that calls LoadModule gets an exception; it
  // only needs to add modules.
  state = State::Completing;
  RaiseLoadingComplete();
  const bool haveListenersAddedModules = !modules.empty();
  if (haveListenersAddedModules)
    StartNext();
  else
    state = State::Loaded;
}

void ModuleLoadingQueue::Fail(const std::string& error) {
  const auto self = shared_from_this();
  ForgetCurrent();
  // Set before the event, so that a listener can call LoadModule at once for the modules still
  // waiting. The failed one has left the queue and isn't tried again.
  state = State::Idle;
  OnLoadingFailed.Raise(error);
}

void ModuleLoadingQueue::ForgetCurrent() {
  currentComplete.Disconnect();
  currentFailed.Disconnect();
  currentModule = nullptr;
}

void ModuleLoadingQueue::Cancel() {
  ILoadableGameModule::Cancel();
  // Cleared first: if the current module reports completion while being cancelled, FinishCurrent
  // finds no waiting module to start.
  modules.clear();
  if (currentModule) currentModule->Cancel();
  ForgetCurrent();
  if (state == State::Loading) state = State::Idle;
}

// While listeners are being notified of the completion, the queue already counts as loaded. It no longer does as soon
// as somebody adds another module.
bool ModuleLoadingQueue::IsLoaded() const {
  const bool hasCompleted = state == State::Completing || state == State::Loaded;
  return hasCompleted && modules.empty();
}

// What the loading screen shows

const std::string& ModuleLoadingQueue::LoadingMessage() const {
  static const std::string none;
  return currentModule ? currentModule->LoadingMessage() : none;
}

float ModuleLoadingQueue::LoadingProgress() {
  // Asked first, because a queue that is notifying its listeners is both loaded and running.
  if (IsLoaded()) return 1;
  return IsRunning() ? bar.Update(RemainingWeight()) : 0;
}

float ModuleLoadingQueue::RemainingWeight() const {
  float remaining = 0;
  for (const Module& module : modules) remaining += module->LoadingWeight();
  if (currentModule) {
    const float currentProgress = std::clamp(currentModule->LoadingProgress(), 0.0f, 1.0f);
    // A current module of weight 4 at progress 0.25 adds 4 * 0.75 = 3; waiting modules count in
    // full.
    remaining += currentModule->LoadingWeight() * (1 - currentProgress);
  }
  return remaining;
}

}  // namespace loading
