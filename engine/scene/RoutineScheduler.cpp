#include "engine/scene/RoutineScheduler.h"

#include <algorithm>

#include "engine/core/Log.h"

namespace engine {

// Running

void RoutineScheduler::RunStep(const RoutinePointer& routine) {
  inStep.push_back(routine);
  routine->frame.resume();  // returns at the next co_await, or at the end of the routine
  inStep.pop_back();

  const bool reachedEnd = routine->frame.done();
  if (reachedEnd) routine->wasStopped = false;  // if it was stopped in this step, that was too late
  if (reachedEnd || routine->wasStopped)
    End(*routine);
  else
    ListFor(routine->wait.reason).push_back(routine);
}

RoutineScheduler::Routines& RoutineScheduler::ListFor(WaitFor reason) {
  if (reason == WaitFor::FixedStep) return waitingForFixedStep;
  if (reason == WaitFor::EndOfFrame) return waitingForFrameEnd;
  return waitingForFrame;
}

void RoutineScheduler::GoThrough(Routines& list) {
  // Routines that have to wait again join the list, but are only checked the next time. So empty it first.
  std::swap(list, current);
  for (const RoutinePointer& routine : current) {
    if (routine->hasEnded) continue;
    if (!routine->wait.IsOver()) {
      list.push_back(routine);
      continue;
    }
    RunStep(routine);
    routine->LogUnhandledFailure();
  }
  current.clear();
}

// Ending

void RoutineScheduler::Stop(RoutineState& routine) {
  if (routine.hasEnded) return;
  routine.wasStopped = true;
  const bool isInStep = std::ranges::find(inStep, &routine, &RoutinePointer::get) != inStep.end();
  if (!isInStep) End(routine);  // otherwise, RunStep ends it after the step
}

void RoutineScheduler::StopAll(const Component& host) {
  // Collect them first: stopping a routine destroys its local variables, whose destructors may change the lists.
  // Some routines are in two lists, but stopping them again does nothing.
  Routines stopping;
  for (const Routines* list : {&inStep, &waitingForFrame, &waitingForFixedStep, &waitingForFrameEnd, &current}) {
    std::ranges::copy_if(*list, std::back_inserter(stopping),
                         [&](const RoutinePointer& routine) { return &routine->host == &host; });
  }
  for (const RoutinePointer& routine : stopping) Stop(*routine);
}

void RoutineScheduler::End(RoutineState& routine) {
  routine.hasEnded = true;
  --routine.host.routines;
  routine.frame.destroy();
}

void RoutineState::LogUnhandledFailure() {
  if (!failure || isFailureHandled) return;
  isFailureHandled = true;
  WriteException(failure, "A routine failed");
}

}  // namespace engine
