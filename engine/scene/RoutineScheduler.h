#pragma once
#include <exception>
#include <memory>
#include <vector>

#include "engine/scene/Routine.h"

namespace engine {

enum class RoutineStatus {
  Running,   // in a step, or waiting for the next one
  Stopping,  // was stopped during a step, which it still finishes
  Stopped,   // ended early: the rest of its code never runs
  Finished,  // reached the end of its code, or failed with an exception
};

// What is known about a routine. Shared by its handles and by the lists of the scheduler, so it may outlive the
// routine.
struct RoutineState {
  explicit RoutineState(Component& host) : host(host) {}
  ~RoutineState() { LogFailureIfNeeded(); }

  Component& host;                // only valid until the routine has ended
  std::coroutine_handle<> frame;  // its local variables, and the line to continue at; destroyed when the routine ends
  Wait wait{};                    // when its next step may run

  RoutineStatus status = RoutineStatus::Running;
  bool HasEnded() const { return status == RoutineStatus::Stopped || status == RoutineStatus::Finished; }

  // The exception that ended the routine, if any. A routine that awaits this one receives it. Otherwise, it is logged:
  // - If the first step failed, the caller gets its handle only now and may still await the routine. So the exception
  //   is logged once nobody has a handle any more.
  // - If a later step failed, it is logged immediately, because the caller may keep its handle for a long time.
  std::exception_ptr failure;
  bool mustLogFailure = true;  // false once another routine awaits this one, and after the exception was logged
  void LogFailureIfNeeded();
};

// Runs the steps of all routines. Part of the World.
//
// After each step, a routine joins the list of those that wait for the same moment: the next frame, the end of the
// frame, or the next fixed step. When that moment comes, the scheduler goes through the whole list. Routines whose wait
// isn't over yet, such as one of five seconds, join the list again.
class RoutineScheduler {
 public:
  using RoutinePointer = std::shared_ptr<RoutineState>;

  // Runs the next step of a routine. Called from outside for its first step. The functions below run all others.
  void RunStep(const RoutinePointer& routine);

  void RunFrame() { GoThrough(waitingForFrame); }
  void RunFixedStep() { GoThrough(waitingForFixedStep); }
  void RunFrameEnd() { GoThrough(waitingForFrameEnd); }

  void Stop(RoutineState& routine);
  void StopAll(const Component& host);

 private:
  using Routines = std::vector<RoutinePointer>;

  void GoThrough(Routines& list);
  Routines& ListFor(WaitFor reason);
  void End(RoutineState& routine, RoutineStatus result);

  // Routines that are stopped stay in these lists. GoThrough skips and removes them.
  Routines waitingForFrame, waitingForFixedStep, waitingForFrameEnd;
  Routines current;  // the list that GoThrough is going through; a member so that StopAll finds its routines

  Routines inStep;  // usually one; more if its step calls another routine, whose first step runs immediately
};

}  // namespace engine
