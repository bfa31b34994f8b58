#include "engine/scene/Routine.h"

#include <fmt/format.h>

#include "engine/scene/Object.h"
#include "engine/scene/World.h"

namespace engine {

// Waiting

void Wait::await_suspend(std::coroutine_handle<RoutinePromise> frame) const {
  frame.promise().state->wait = *this;  // the scheduler looks at it when this step is over
}

bool Wait::IsOver() const {
  switch (reason) {
    case WaitFor::NextFrame:
    case WaitFor::EndOfFrame:
    case WaitFor::FixedStep:
      return true;  // the scheduler only asks when that moment has come
    case WaitFor::GameTime:
      return Time::Now() >= endTime;
    case WaitFor::RealTime:
      return Time::RealNow() >= endTime;
    case WaitFor::Operation:
      return *isDone;
    case WaitFor::Routine:
      return routine->HasEnded();
  }
  return true;
}

// Handles

bool Routine::Running() const {
  return !state->HasEnded();
}

void Routine::Stop() {
  if (Running()) World::Current().routines.Stop(*state);
}

Routine::Awaiter Routine::operator co_await() {
  state->mustLogFailure = false;  // await_resume rethrows it
  return {state};
}

bool Routine::Awaiter::await_ready() const {
  // If the awaited routine was stopped during its first step, this may have stopped the awaiting one too, whose own
  // step isn't over yet. Then it must not carry on. So let it wait, which ends it.
  return awaited->status == RoutineStatus::Finished;
}

void Routine::Awaiter::await_suspend(std::coroutine_handle<RoutinePromise> frame) const {
  frame.promise().state->wait = {.reason = WaitFor::Routine, .routine = awaited.get()};
}

void Routine::Awaiter::await_resume() const {
  if (awaited->failure) std::rethrow_exception(awaited->failure);
}

// Promise

RoutinePromise::RoutinePromise(Component& host) : state(std::make_shared<RoutineState>(host)) {
  if (!host.Owner().Active()) {
    throw std::logic_error(fmt::format("{} is inactive and can't run routines", host.Owner().Path()));
  }
  state->frame = std::coroutine_handle<RoutinePromise>::from_promise(*this);
  ++host.routines;
}

void RoutinePromise::FirstStep::await_suspend(std::coroutine_handle<RoutinePromise> frame) const {
  // Copy the pointer: if the routine ends in this step, its frame is destroyed, and the promise with it.
  const std::shared_ptr<RoutineState> state = frame.promise().state;
  World::Current().routines.RunStep(state);
}

void RoutinePromise::unhandled_exception() {
  state->failure = std::current_exception();
}

}  // namespace engine
