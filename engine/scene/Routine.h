#pragma once
#include <coroutine>
#include <memory>
#include <type_traits>

#include "engine/core/Operation.h"
#include "engine/core/Time.h"
#include "engine/scene/Component.h"

// Coroutines for work that takes several frames:
//   engine::Routine Portal::Open() {
//     co_await engine::Seconds(0.5f);
//     ...
//   }
// A routine is a member function of its host component, or a static function with the host as its first argument. It
// takes its arguments by value.
//
// A routine runs in steps. The first step runs immediately, before the caller gets its handle. Each step ends at the
// next `co_await`. From then on, the world checks in every frame whether the wait is over, and if so, runs the next
// step.
//
// A routine is stopped when the object of its host is deactivated or destroyed: the rest of its code never runs, and
// its local variables are destroyed. A step is never interrupted, so a routine that is stopped during a step finishes
// that step first.
namespace engine {

struct RoutinePromise;
struct RoutineState;

// What to wait for

enum class WaitFor { NextFrame, EndOfFrame, FixedStep, GameTime, RealTime, Operation, Routine };

struct Wait {
  WaitFor reason;
  double endTime = 0;                     // for GameTime and RealTime, on the clock of that name
  const bool* isDone = nullptr;           // for Operation: the flag that it sets when it has ended
  const RoutineState* routine = nullptr;  // for Routine: the one that has to end

  bool IsOver() const;

  // `co_await` calls these three functions. If the first returns true, the routine carries on without waiting. That is
  // only possible for an operation that has already ended: all others last at least until the next frame.
  bool await_ready() const { return reason == WaitFor::Operation && IsOver(); }
  void await_suspend(std::coroutine_handle<RoutinePromise> frame) const;
  void await_resume() const {}
};

inline Wait NextFrame() {
  return {.reason = WaitFor::NextFrame};
}
// After OnLateUpdate and layout.
inline Wait EndOfFrame() {
  return {.reason = WaitFor::EndOfFrame};
}
inline Wait FixedStep() {
  return {.reason = WaitFor::FixedStep};
}
inline Wait Seconds(double seconds) {
  return {.reason = WaitFor::GameTime, .endTime = Time::Now() + seconds};
}
inline Wait RealSeconds(double seconds) {
  return {.reason = WaitFor::RealTime, .endTime = Time::RealNow() + seconds};
}
template <class T>
Wait operator co_await(const Operation<T>& operation) {
  return {.reason = WaitFor::Operation, .isDone = &operation.State().done};
}

// A handle to a routine. Destroying it doesn't stop the routine.
class Routine {
 public:
  explicit Routine(std::shared_ptr<RoutineState> state) : state(std::move(state)) {}

  bool Running() const;  // false once it has ended or was stopped
  void Stop();

  // `co_await routine;` waits until the routine has ended and rethrows its exception, if any.
  struct Awaiter {
    std::shared_ptr<RoutineState> awaited;
    bool await_ready() const;
    void await_suspend(std::coroutine_handle<RoutinePromise> frame) const;
    void await_resume() const;
  };
  Awaiter operator co_await();

 private:
  std::shared_ptr<RoutineState> state;
};

// Connects a routine with the compiler. When a routine is called, the compiler allocates a frame for its local
// variables and creates a promise in it. Then it calls these functions in this order.
struct RoutinePromise {
  template <class Host, class... Args>
  explicit RoutinePromise(Host& host, Args&...) : RoutinePromise(static_cast<Component&>(host)) {}
  explicit RoutinePromise(Component& host);

  Routine get_return_object() { return Routine(state); }  // the handle for the caller

  // The compiler awaits this before the first line of the routine. It lets the scheduler run the first step, and only
  // then returns to the caller.
  struct FirstStep : std::suspend_always {
    void await_suspend(std::coroutine_handle<RoutinePromise> frame) const;
  };
  FirstStep initial_suspend() { return {}; }

  void return_void() {}
  void unhandled_exception();
  std::suspend_always final_suspend() noexcept { return {}; }  // the scheduler then destroys the frame

  std::shared_ptr<RoutineState> state;
};

}  // namespace engine

// Rejects lambdas, whose captures would be destroyed before the routine ends, and reference arguments, which could
// dangle.
template <class Host, class... Args>
struct std::coroutine_traits<engine::Routine, Host, Args...> {
  static_assert(std::is_base_of_v<engine::Component, std::remove_cvref_t<Host>>,
                "a routine is a member of its host, or a static function whose first argument is the host");
  static_assert((!std::is_reference_v<Args> && ...), "a routine takes its arguments by value");
  using promise_type = engine::RoutinePromise;
};
