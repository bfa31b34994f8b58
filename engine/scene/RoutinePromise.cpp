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

// Returns true if the routine stops running here, and false if it carries on immediately.
bool RoutinePromise::Awaiter::await_suspend(std::coroutine_handle<> coroutine) const {
  RoutineState& routine = *promise.state;
  const bool wasStopped = routine.hasEnded;  // while it was running, when End couldn't destroy it
  if (wasStopped) {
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
  hasEnded = true;  // from now on, the scheduler ignores this routine
  std::erase(host.routines, this);
  // Only a waiting coroutine can be destroyed. One that is running ends at its next `co_await` or its last line.
  if (waiting) std::exchange(waiting, nullptr).destroy();
}

// Failures. If another routine awaits this one, it receives the exception that ended this one. Otherwise, the exception
// is logged.

RoutinePromise::RoutineAwaiter RoutinePromise::await_transform(const Routine& awaited) {
  const bool wasStopped = state->hasEnded;  // the awaiting routine; it ends here, so it can't receive a failure
  if (!wasStopped) awaited.state->isAwaited = true;
  return {await_transform(Wait{.isDone = &awaited.state->hasEnded}), awaited.state};
}

void RoutinePromise::RoutineAwaiter::await_resume() const {
  if (awaited->failure) std::rethrow_exception(awaited->failure);
}

void RoutineState::LogFailure() {
  if (!failure || isAwaited || isFailureLogged) return;
  isFailureLogged = true;
  WriteException(failure, "A routine failed");
}

// Resume logs failures immediately. But a routine that fails before its first wait is never resumed. Its caller gets
// the handle after the failure, and may still await the routine. So the failure is logged once all handles are gone.
RoutineState::~RoutineState() {
  LogFailure();
}

}  // namespace engine
