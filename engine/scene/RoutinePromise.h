#pragma once
#include <coroutine>
#include <memory>
#include <type_traits>

#include "engine/core/Operation.h"
#include "engine/scene/Component.h"
#include "engine/scene/Wait.h"

namespace engine {

class Routine;
struct RoutineState;

// Tells the compiler what a routine does when it begins, waits and ends. C++ demands such a "promise" for each type of
// coroutine, and prescribes the names of its functions. When a routine is called, the compiler creates a promise and
// calls the functions in this order.
struct RoutinePromise {
  // Gets the arguments of the routine. The first is its host.
  template <class Host, class... Args>
  explicit RoutinePromise(Host& host, Args&...) : RoutinePromise(static_cast<Component&>(host)) {}
  explicit RoutinePromise(Component& host);  // throws if the host's object is inactive

  Routine get_return_object();  // the handle for the caller, which gets it when the first step is over

  // Before its first line, the routine is suspended, and `await_suspend` is called. It runs the first step.
  struct FirstStep : std::suspend_always {
    void await_suspend(std::coroutine_handle<RoutinePromise> routine) const;
  };
  FirstStep initial_suspend() { return {}; }

  // `co_await` calls one of these with what to wait for, and then suspends the routine. That ends the step.
  std::suspend_always await_transform(const Wait& wait);
  template <class T>
  std::suspend_always await_transform(const Operation<T>& operation) {
    return await_transform(Wait{.isDone = &operation.State().done});
  }
  struct EndOfRoutine : std::suspend_always {
    std::shared_ptr<RoutineState> awaited;
    void await_resume() const;  // called when the wait is over. Throws if the awaited routine has failed
  };
  EndOfRoutine await_transform(const Routine& awaited);

  // At the end of the routine
  void return_void() {}
  void unhandled_exception();
  std::suspend_always final_suspend() noexcept { return {}; }

  std::shared_ptr<RoutineState> state;
};

}  // namespace engine

// Tells the compiler that functions which return a Routine use this promise. Rejects lambdas, whose captures would be
// destroyed before the routine ends, and reference arguments, which could dangle.
template <class Host, class... Args>
struct std::coroutine_traits<engine::Routine, Host, Args...> {
  static_assert(std::is_base_of_v<engine::Component, std::remove_cvref_t<Host>>,
                "a routine is a member of its host, or a static function whose first argument is the host");
  static_assert((!std::is_reference_v<Args> && ...), "a routine takes its arguments by value");
  using promise_type = engine::RoutinePromise;
};
