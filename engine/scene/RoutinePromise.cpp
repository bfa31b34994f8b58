#include "engine/scene/RoutinePromise.h"

#include <fmt/format.h>

#include "engine/scene/Object.h"
#include "engine/scene/Routine.h"
#include "engine/scene/RoutineState.h"
#include "engine/scene/World.h"

namespace engine {

RoutinePromise::RoutinePromise(Component& host) : state(std::make_shared<RoutineState>(host)) {
  if (!host.Owner().Active()) {
    throw std::logic_error(fmt::format("{} is inactive and can't run routines", host.Owner().Path()));
  }
  state->coroutine = std::coroutine_handle<RoutinePromise>::from_promise(*this);
  host.routines.push_back(state);
}

Routine RoutinePromise::get_return_object() {
  return Routine(state);
}

void RoutinePromise::FirstStep::await_suspend(std::coroutine_handle<RoutinePromise> routine) const {
  World::Current().routines.RunStep(routine.promise().state);
}

std::suspend_always RoutinePromise::await_transform(const Wait& wait) {
  state->wait = wait;
  return {};
}

RoutinePromise::EndOfRoutine RoutinePromise::await_transform(const Routine& awaited) {
  awaited.state->mustLogFailure = false;  // await_resume throws it instead
  state->wait = {.isDone = &awaited.state->hasEnded};
  return {{}, awaited.state};
}

void RoutinePromise::EndOfRoutine::await_resume() const {
  if (awaited->failure) std::rethrow_exception(awaited->failure);
}

void RoutinePromise::unhandled_exception() {
  state->failure = std::current_exception();
}

}  // namespace engine
