#pragma once
#include <coroutine>
#include <exception>

#include "engine/scene/Wait.h"

namespace engine {

class Component;

// What is known about a routine. Shared by its host, its handles and the scheduler, so it may outlive the routine.
//
// A routine runs in steps. Each ends at the next `co_await`, unless the awaited result is already there.
struct RoutineState {
  explicit RoutineState(Component& host) : host(host) {}
  ~RoutineState() { LogFailureIfNeeded(); }

  void RunStep();
  void End();  // if a step is running, it is finished first

  Component& host;                    // only valid until the routine has ended
  std::coroutine_handle<> coroutine;  // its local variables, and the line to continue at; also only valid until then
  Wait wait;                          // when its next step may run
  bool isInStep = false;
  bool hasEnded = false;  // there is no next step

  // The exception that ended the routine, if any. A routine that awaits this one receives it. Otherwise, it is logged:
  // - If the first step failed, the caller gets its handle only now and may still await the routine. So the exception
  //   is logged once nobody has a handle any more.
  // - If a later step failed, it is logged immediately, because the caller may keep its handle for a long time.
  std::exception_ptr failure;
  bool mustLogFailure = true;  // false once another routine awaits this one, and after the exception was logged
  void LogFailureIfNeeded();
};

}  // namespace engine
