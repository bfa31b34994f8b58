/*
 * Implements the life of a module: idle, loading, loaded. `DefaultModule::LoadModule` sets the
 * state and announces the start. The derived classes here call it first, then do their work and
 * report the end. Work that goes on after `LoadModule` returns runs as a routine on the
 * `RoutineHost`, with a shared pointer that keeps the module alive.
 */
#include "game/loading/Module.h"

#include <fmt/format.h>

#include "engine/core/Log.h"
#include "engine/core/TypeName.h"
#include "game/loading/RoutineHost.h"

namespace loading {

// Listeners of `OnLoadingStart` stay connected.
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
  // A loaded module can't be loaded again, but one that failed can, because `Fail` sets it back to
  // idle.
  if (state != State::Idle) {
    throw std::logic_error(fmt::format("The module of type \"{}\" is already {}", engine::FullTypeName(typeid(*this)),
                                       state == State::Loading ? "loading" : "loaded"));
  }
  loadingProgress = 0;
  state = State::Loading;
  OnLoadingStart.Raise();
}

// State and progress are set first, so that the listeners already see a loaded module.
void DefaultModule::Complete() {
  loadingProgress = 1;
  state = State::Loaded;
  RaiseLoadingComplete();
}

void DefaultModule::Fail(const std::string& error) {
  if (state != State::Loading) return;
  state = State::Idle;
  OnLoadingFailed.Raise(error);
}

// ActionModule

ActionModule::ActionModule(float loadingWeight, std::string loadingMessage, std::function<void()> action, End end)
    : DefaultModule(loadingWeight, std::move(loadingMessage)), action(std::move(action)), end(end) {}

void ActionModule::LoadModule() {
  DefaultModule::LoadModule();
  action();
  if (end == End::Immediately)
    Complete();
  else
    CompleteWithFrame(RoutineHost::Instance(), std::static_pointer_cast<ActionModule>(shared_from_this()));
}

engine::Routine ActionModule::CompleteWithFrame(engine::Component&, std::shared_ptr<ActionModule> self) {
  co_await engine::EndOfFrame();
  self->Complete();
}

// RoutineModule

RoutineModule::RoutineModule(float loadingWeight, std::string loadingMessage, std::function<engine::Routine()> begin)
    : DefaultModule(loadingWeight, std::move(loadingMessage)), begin(std::move(begin)) {}

void RoutineModule::LoadModule() {
  DefaultModule::LoadModule();
  Run(RoutineHost::Instance(), std::static_pointer_cast<RoutineModule>(shared_from_this()));
}

engine::Routine RoutineModule::Run(engine::Component&, std::shared_ptr<RoutineModule> self) {
  try {
    // Kept in the module rather than in this routine, so that `Cancel` can stop it.
    self->work.emplace(self->begin());
    co_await *self->work;
  } catch (...) {
    engine::WriteException(std::current_exception());
    self->Fail(engine::MessageOf(std::current_exception()));
    co_return;
  }
  // Outside the `try`: the module counts as loaded by the time a listener can throw, so `Fail`
  // would do nothing. `RaiseLoadingComplete` reports that case instead.
  self->Complete();
}

void RoutineModule::Cancel() {
  if (work) work->Stop();
  DefaultModule::Cancel();
}

}  // namespace loading
