#pragma once
#include <exception>
#include <vector>

#include "engine/scene/Routine.h"

namespace engine {

// What the scheduler knows about a routine. The handles of the routine share it, so it exists until the routine has
// ended and all of them are gone.
struct RoutineState {
  explicit RoutineState(Component& host) : host(host) {}
  ~RoutineState() { LogFailure(); }
  void LogFailure();  // does nothing if the exception was logged before, or another routine receives it

  Component& host;
  std::coroutine_handle<> frame;  // the local variables, and the line to continue at; destroyed when the routine ends
  Wait wait{};                    // when the next step may run
  bool hasWaited = false;         // its first step is over, so the caller has its handle
  bool stopsAfterStep = false;    // it was stopped in the middle of a step
  bool hasEnded = false;
  std::exception_ptr failure;     // the exception that ended it, if any
  bool isFailureHandled = false;  // it was logged, or another routine awaits this one and receives it
};

// Runs the steps of all routines. Part of the World.
//
// After each step, a routine joins the list of those that wait for the same moment: the next frame, the end of the
// frame, or the next fixed step. When that moment comes, the scheduler goes through the whole list. Routines whose wait
// isn't over yet, such as one of five seconds, join the list again.
class RoutineScheduler {
 public:
  void RunStep(RoutineState& routine);

  void RunFrame() { GoThrough(waitingForFrame); }
  void RunFixedStep() { GoThrough(waitingForFixedStep); }
  void RunFrameEnd() { GoThrough(waitingForFrameEnd); }

  void StopAll(const Component& host);
  void Stop(const RoutineState& routine);

 private:
  using Routines = std::vector<RoutineState*>;

  void GoThrough(Routines& list);
  Routines& ListFor(WaitFor reason);
  template <class Matches>
  void StopWhere(Matches matches);
  void End(RoutineState& routine);

  Routines waitingForFrame, waitingForFixedStep, waitingForFrameEnd;
  Routines nextToCheck;     // what GoThrough hasn't reached yet of its list
  Routines inMiddleOfStep;  // usually one; more if its step calls another routine, whose first step runs immediately
};

}  // namespace engine
