#include "engine/scene/Routine.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/scene/Object.h"
#include "engine/scene/World.h"

namespace engine {

// Start

RoutinePromise::RoutinePromise(Component& host) : state(std::make_shared<RoutineState>(host)) {
  if (!host.Owner().Active()) {
    throw std::logic_error(fmt::format("{} is inactive and can't run routines", host.Owner().Path()));
  }
  state->frame = std::coroutine_handle<RoutinePromise>::from_promise(*this);
  ++host.routines;
}

void RoutinePromise::FirstStep::await_suspend(std::coroutine_handle<RoutinePromise> frame) const {
  World::Current().routines.RunStep(*frame.promise().state);
}

// Steps

void RoutineScheduler::RunStep(RoutineState& routine) {
  inMiddleOfStep.push_back(&routine);
  routine.frame.resume();  // returns at the next co_await, or at the end of the routine
  inMiddleOfStep.pop_back();

  const bool reachedEnd = routine.frame.done();
  if (reachedEnd) routine.stopsAfterStep = false;  // nothing was left to stop
  if (reachedEnd || routine.stopsAfterStep) return End(routine);
  routine.hasWaited = true;
  ListFor(routine.wait.reason).push_back(&routine);
}

// Called by co_await, at the end of a step.
void Wait::await_suspend(std::coroutine_handle<RoutinePromise> frame) const {
  frame.promise().state->wait = *this;
}

void Routine::Awaiter::await_suspend(std::coroutine_handle<RoutinePromise> frame) const {
  frame.promise().state->wait = {.reason = WaitFor::Completion, .isDone = &awaited->hasEnded};
}

RoutineScheduler::Routines& RoutineScheduler::ListFor(WaitFor reason) {
  if (reason == WaitFor::FixedStep) return waitingForFixedStep;
  if (reason == WaitFor::EndOfFrame) return waitingForFrameEnd;
  return waitingForFrame;
}

void RoutineScheduler::GoThrough(Routines& list) {
  // The list must be empty before the loop, because routines that have to wait again join it. `nextToCheck` is a member
  // because any of the steps may stop routines that are still in it.
  std::swap(list, nextToCheck);
  std::ranges::reverse(nextToCheck);  // so that the first can be taken from the end
  while (!nextToCheck.empty()) {
    RoutineState& routine = *nextToCheck.back();
    nextToCheck.pop_back();
    if (routine.wait.IsOver())
      RunStep(routine);
    else
      list.push_back(&routine);
  }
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
    case WaitFor::Completion:
      return *isDone;
  }
  return true;
}

// End

void RoutineScheduler::End(RoutineState& routine) {
  routine.hasEnded = true;
  --routine.host.routines;
  // The caller may keep its handle for a long time, so don't wait for ~RoutineState. The exception is a failure in the
  // first step: the caller gets its handle after that, and can still await the routine.
  if (routine.hasWaited) routine.LogFailure();
  routine.frame.destroy();  // also destroys `routine` itself if it has no handles
}

void RoutineState::LogFailure() {
  if (!failure || isFailureHandled) return;
  isFailureHandled = true;
  WriteException(failure, "A routine failed");
}

void RoutineScheduler::StopAll(const Component& host) {
  StopWhere([&](const RoutineState* routine) { return &routine->host == &host; });
}

void RoutineScheduler::Stop(const RoutineState& stopping) {
  StopWhere([&](const RoutineState* routine) { return routine == &stopping; });
}

template <class Matches>
void RoutineScheduler::StopWhere(Matches matches) {
  for (RoutineState* routine : inMiddleOfStep) {
    if (matches(routine)) routine->stopsAfterStep = true;
  }

  // Ending a routine destroys its local variables, whose destructors may stop other routines. So remove all matching
  // routines from the lists before ending the first.
  std::vector<RoutineState*> stopped;
  for (Routines* list : {&waitingForFrame, &waitingForFixedStep, &waitingForFrameEnd, &nextToCheck}) {
    std::ranges::copy_if(*list, std::back_inserter(stopped), matches);
    std::erase_if(*list, matches);
  }
  for (RoutineState* routine : stopped) End(*routine);
}

// Handles

bool Routine::Running() const {
  return !state->hasEnded;
}

void Routine::Stop() {
  if (Running()) World::Current().routines.Stop(*state);
}

Routine::Awaiter Routine::operator co_await() {
  state->isFailureHandled = true;
  return {state};
}

}  // namespace engine
