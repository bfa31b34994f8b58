#pragma once
#include <coroutine>
#include <exception>
#include <memory>
#include <type_traits>

#include "engine/core/Operation.h"
#include "engine/scene/Component.h"
#include "engine/scene/Wait.h"

namespace engine {

class Routine;

// How routines work. A routine is a coroutine that takes several frames and belongs to a component, its host:
// 1. It first runs inside its caller, up to the first `co_await`. There it is added to the RoutineScheduler.
// 2. When its wait is over, the scheduler resumes it, and it runs up to the next `co_await`. This is repeated.
// 3. It ends after its last line, by an exception, or when it is stopped.

// What a routine shares with its handles and the scheduler. It may outlive the coroutine.
struct RoutineState {
  explicit RoutineState(Component& host);
  ~RoutineState();

  void Resume();  // call when its wait is over
  void End();     // called after its last line, or earlier to stop it

  Component& host;                  // may be destroyed once the routine has ended
  std::coroutine_handle<> waiting;  // the coroutine while it waits; null while it runs
  Wait wait;                        // what it waits for
  bool hasEnded = false;            // or was stopped

  std::exception_ptr failure;  // the exception that ended it, if any
  bool isAwaited = false;      // by another routine, which receives the failure
  bool isFailureLogged = false;
  void LogFailure();  // once, and only if no other routine receives it
};

// The promise type: its functions tell the compiler what a routine does when it is called, waits and ends.
struct RoutinePromise {
  // Gets the arguments of the routine. The first is its host.
  template <class Host, class... Args>
  explicit RoutinePromise(Host& host, Args&...)
      : state(std::make_shared<RoutineState>(static_cast<Component&>(host))) {}
  Routine get_return_object();                         // the handle for the caller
  std::suspend_never initial_suspend() { return {}; }  // runs immediately

  // What `co_await` does. A routine can wait for a time, the result of an operation, or the end of another routine.
  struct Awaiter {
    RoutinePromise& promise;                    // of the routine that waits
    bool await_ready() const { return false; }  // await_suspend decides whether to wait
    bool await_suspend(std::coroutine_handle<> coroutine) const;
    void await_resume() const {}
  };
  template <class T>
  struct OperationAwaiter : Awaiter {
    Operation<T> awaited;  // a copy, because the caller may replace its own meanwhile
  };
  struct RoutineAwaiter : Awaiter {
    std::shared_ptr<RoutineState> awaited;
    void await_resume() const;  // throws if the awaited routine has failed
  };
  Awaiter await_transform(const Wait& wait);
  template <class T>
  OperationAwaiter<T> await_transform(const Operation<T>& operation) {
    return {await_transform(Wait{.isDone = &operation.State().done}), operation};
  }
  RoutineAwaiter await_transform(const Routine& awaited);

  void return_void() {}
  void unhandled_exception() { state->failure = std::current_exception(); }
  std::suspend_never final_suspend() noexcept;  // the coroutine then destroys itself

  std::shared_ptr<RoutineState> state;
};

}  // namespace engine

// Selects this promise for functions that return a Routine. Rejects lambdas, whose captures would be destroyed before
// the routine ends, and reference arguments, which could dangle.
template <class Host, class... Args>
struct std::coroutine_traits<engine::Routine, Host, Args...> {
  static_assert(std::is_base_of_v<engine::Component, std::remove_cvref_t<Host>>,
                "a routine is a member of its host, or a static function whose first argument is the host");
  static_assert((!std::is_reference_v<Args> && ...), "a routine takes its arguments by value");
  using promise_type = engine::RoutinePromise;
};
