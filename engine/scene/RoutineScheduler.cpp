#include "engine/scene/RoutineScheduler.h"

#include <algorithm>

#include "engine/core/Log.h"

namespace engine {

// Running

void RoutineScheduler::RunStep(const RoutinePointer& routine) {
  inStep.push_back(routine);
  routine->frame.resume();  // returns at the next co_await, or at the end of the routine
  inStep.pop_back();

  if (routine->frame.done()) {
    End(*routine, RoutineStatus::Finished);  // even if it was stopped in this step: nothing was left to skip
  } else if (routine->status == RoutineStatus::Stopping) {
    End(*routine, RoutineStatus::Stopped);
  } else {
    ListFor(routine->wait.reason).push_back(routine);
  }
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
    if (routine->HasEnded()) continue;
    if (!routine->wait.IsOver()) {
      list.push_back(routine);
      continue;
    }
    RunStep(routine);
    routine->LogFailureIfNeeded();
  }
  current.clear();
}

// Ending

void RoutineScheduler::Stop(RoutineState& routine) {
  if (routine.HasEnded()) return;
  const bool isInStep = std::ranges::find(inStep, &routine, &RoutinePointer::get) != inStep.end();
  if (isInStep) {
    routine.status = RoutineStatus::Stopping;  // RunStep ends it after the step
  } else {
    End(routine, RoutineStatus::Stopped);
  }
}

void RoutineScheduler::StopAll(const Component& host) {
  // Collect them first: stopping a routine destroys its local variables, whose destructors may change the lists.
  // Routines that GoThrough has just run are still in `current`, so they may be collected twice. Stopping a routine
  // again does nothing.
  Routines stopping;
  for (const Routines* list : {&inStep, &waitingForFrame, &waitingForFixedStep, &waitingForFrameEnd, &current}) {
    std::ranges::copy_if(*list, std::back_inserter(stopping),
                         [&](const RoutinePointer& routine) { return &routine->host == &host; });
  }
  for (const RoutinePointer& routine : stopping) Stop(*routine);
}

void RoutineScheduler::End(RoutineState& routine, RoutineStatus result) {
  routine.status = result;
  --routine.host.routines;  // the host counts its routines
  routine.frame.destroy();
}

void RoutineState::LogFailureIfNeeded() {
  if (!failure || !mustLogFailure) return;
  mustLogFailure = false;
  WriteException(failure, "A routine failed");
}

}  // namespace engine
