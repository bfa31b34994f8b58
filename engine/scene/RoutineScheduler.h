#pragma once
#include <exception>
#include <memory>
#include <vector>

#include "engine/scene/Routine.h"

namespace engine {

// What is known about a routine. Shared by its handles and by the lists of the scheduler, so it may outlive the
// routine.
struct RoutineState {
  explicit RoutineState(Component& host) : host(host) {}
  ~RoutineState() { LogFailure(); }  // from now on, no other routine can await this one
  void LogFailure();                 // only if there is one that hasn't been handled

  Component& host;                // only valid until the routine has ended
  std::coroutine_handle<> frame;  // its local variables, and the line to continue at; destroyed when the routine ends
  Wait wait{};                    // when its next step may run
  bool stopsAfterStep = false;    // it was stopped in the middle of a step, and only finishes that step
  bool hasEnded = false;          // it has reached its end or was stopped
  std::exception_ptr failure;     // the exception that ended it, if any
  bool isFailureHandled = false;  // the failure was logged, or another routine awaits this one and receives it
};

// Runs the steps of all routines. Part of the World.
//
// After each step, a routine joins the list of those that wait for the same moment: the next frame, the end of the
// frame, or the next fixed step. When that moment comes, the scheduler goes through the whole list. Routines whose wait
// isn't over yet, such as one of five seconds, join the list again.
class RoutineScheduler {
 public:
  using RoutinePointer = std::shared_ptr<RoutineState>;
  void RunFirstStep(RoutinePointer routine);

  void RunFrame() { GoThrough(waitingForFrame); }
  void RunFixedStep() { GoThrough(waitingForFixedStep); }
  void RunFrameEnd() { GoThrough(waitingForFrameEnd); }

  void Stop(RoutineState& routine);
  void StopAll(const Component& host);

 private:
  using Routines = std::vector<RoutinePointer>;

  void GoThrough(Routines& list);
  void RunStep(const RoutinePointer& routine);
  Routines& ListFor(WaitFor reason);
  void End(RoutineState& routine);

  // Routines that are stopped stay in these lists. GoThrough skips and removes them.
  Routines waitingForFrame, waitingForFixedStep, waitingForFrameEnd;
  Routines current;  // the list that GoThrough is going through

  Routines inStep;  // usually one; more if its step calls another routine, whose first step runs immediately
};

}  // namespace engine
