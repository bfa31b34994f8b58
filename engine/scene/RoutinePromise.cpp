#include "engine/scene/RoutinePromise.h"

#include <fmt/format.h>

#include <utility>

#include "engine/core/Log.h"
#include "engine/scene/Object.h"
#include "engine/scene/Routine.h"
#include "engine/scene/World.h"

namespace engine {

// Calling a routine

RoutineState::RoutineState(Component& host) : host(host) {
  if (!host.Owner().Active()) {
    throw std::logic_error(fmt::format("{} is inactive and can't run routines", host.Owner().Path()));
  }
  host.routines.push_back(this);
}

Routine RoutinePromise::get_return_object() {
  return Routine(state);
}

// Waiting

RoutinePromise::Awaiter RoutinePromise::await_transform(const Wait& wait) {
  state->wait = wait;
  return {*this};
}

// If this returns false, the routine carries on immediately.
bool RoutinePromise::Awaiter::await_suspend(std::coroutine_handle<> coroutine) const {
  RoutineState& routine = *promise.state;
  if (routine.hasEnded) {  // it was stopped while it was running
    coroutine.destroy();
    return true;
  }
  const bool isResultThere = routine.wait.isDone && *routine.wait.isDone;
  if (isResultThere) return false;

  routine.waiting = coroutine;
  World::Current().routines.Add(promise.state);
  return true;
}

void RoutineState::Resume() {
  std::exchange(waiting, nullptr).resume();  // returns when the routine waits again or has ended
  LogFailure();
}

// Ending

std::suspend_never RoutinePromise::final_suspend() noexcept {
  state->End();
  return {};
}

void RoutineState::End() {
  if (hasEnded) return;
  hasEnded = true;
  std::erase(host.routines, this);
  if (waiting) waiting.destroy();  // otherwise it is running, and is destroyed at its next `co_await` or its last line
}

// Failures. An exception that ends a routine is thrown again in the routine that awaits this one. If none does, the
// exception is logged.

RoutinePromise::RoutineAwaiter RoutinePromise::await_transform(const Routine& awaited) {
  awaited.state->isFailureHandled = true;
  return {await_transform(Wait{.isDone = &awaited.state->hasEnded}), awaited.state};
}

void RoutinePromise::RoutineAwaiter::await_resume() const {
  if (awaited->failure) std::rethrow_exception(awaited->failure);
}

// Resume has already logged the failure, unless the routine failed before its first wait. Its caller got the handle
// only after that, and could still await the routine until now.
RoutineState::~RoutineState() {
  LogFailure();
}

void RoutineState::LogFailure() {
  if (!failure || isFailureHandled) return;
  isFailureHandled = true;
  WriteException(failure, "A routine failed");
}

}  // namespace engine
