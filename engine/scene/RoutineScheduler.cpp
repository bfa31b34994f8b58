#include "engine/scene/RoutineScheduler.h"

#include <algorithm>

#include "engine/core/Log.h"

namespace engine {

void RoutineScheduler::GoThrough(Routines& list) {
  // Routines that have to wait again join the list, but aren't checked again until the next time. So empty it first.
  std::swap(list, nextToCheck);
  while (!nextToCheck.empty()) {  // a step may also stop routines, which removes them from here
    RoutineState& routine = *nextToCheck.front();
    nextToCheck.erase(nextToCheck.begin());
    if (routine.wait.IsOver())
      RunStep(routine);
    else
      list.push_back(&routine);
  }
}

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

RoutineScheduler::Routines& RoutineScheduler::ListFor(WaitFor reason) {
  if (reason == WaitFor::FixedStep) return waitingForFixedStep;
  if (reason == WaitFor::EndOfFrame) return waitingForFrameEnd;
  return waitingForFrame;
}

// Stopping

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

  // All others are waiting, so they end immediately. That destroys their local variables, whose destructors may stop
  // other routines. So remove all matching routines from the lists before ending the first.
  std::vector<RoutineState*> stopped;
  for (Routines* list : {&waitingForFrame, &waitingForFixedStep, &waitingForFrameEnd, &nextToCheck}) {
    std::ranges::copy_if(*list, std::back_inserter(stopped), matches);
    std::erase_if(*list, matches);
  }
  for (RoutineState* routine : stopped) End(*routine);
}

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

}  // namespace engine
