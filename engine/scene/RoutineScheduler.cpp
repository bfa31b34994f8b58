#include "engine/scene/RoutineScheduler.h"

#include <algorithm>

#include "engine/core/Log.h"

namespace engine {

// Running

// Takes a copy of the pointer, because the one in the routine's frame is gone if the routine ends.
void RoutineScheduler::RunFirstStep(RoutinePointer routine) {
  // If this step fails, the caller can still await the routine and receive the exception. So don't log it yet: if the
  // caller drops the handle instead, ~RoutineState does.
  RunStep(routine);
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
    routine->LogFailure();  // immediately, because the caller may keep its handle for a long time
  }
  current.clear();
}

void RoutineScheduler::RunStep(const RoutinePointer& routine) {
  inStep.push_back(routine);
  routine->frame.resume();  // returns at the next co_await, or at the end of the routine
  inStep.pop_back();

  const bool reachedEnd = routine->frame.done();
  if (reachedEnd) routine->stopsAfterStep = false;  // it was stopped too late, so routines that await it carry on
  if (reachedEnd || routine->stopsAfterStep)
    End(*routine);
  else
    ListFor(routine->wait.reason).push_back(routine);
}

RoutineScheduler::Routines& RoutineScheduler::ListFor(WaitFor reason) {
  if (reason == WaitFor::FixedStep) return waitingForFixedStep;
  if (reason == WaitFor::EndOfFrame) return waitingForFrameEnd;
  return waitingForFrame;
}

// Ending

void RoutineScheduler::Stop(RoutineState& routine) {
  const bool isInStep = std::ranges::find(inStep, &routine, &RoutinePointer::get) != inStep.end();
  if (isInStep)
    routine.stopsAfterStep = true;
  else
    End(routine);
}

void RoutineScheduler::StopAll(const Component& host) {
  // Collect them first: stopping a routine destroys its local variables, whose destructors may change the lists.
  Routines stopping;
  for (const Routines* list : {&inStep, &waitingForFrame, &waitingForFixedStep, &waitingForFrameEnd, &current}) {
    std::ranges::copy_if(*list, std::back_inserter(stopping),
                         [&](const RoutinePointer& routine) { return &routine->host == &host; });
  }
  for (const RoutinePointer& routine : stopping) Stop(*routine);
}

void RoutineScheduler::End(RoutineState& routine) {
  if (routine.hasEnded) return;
  routine.hasEnded = true;
  --routine.host.routines;
  routine.frame.destroy();
}

void RoutineState::LogFailure() {
  if (!failure || isFailureHandled) return;
  isFailureHandled = true;
  WriteException(failure, "A routine failed");
}

}  // namespace engine
