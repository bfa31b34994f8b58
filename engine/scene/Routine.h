#pragma once
#include <coroutine>
#include <exception>
#include <memory>
#include <type_traits>
#include <vector>

#include "engine/core/Operation.h"
#include "engine/scene/Component.h"

// Coroutines for work that takes several frames:
//   engine::Routine Portal::Open() {
//     co_await engine::Seconds(0.5f);
//     ...
//   }
// A routine is a member function of its host component, or a static function with the host as its first argument. It
// takes its arguments by value. It runs in steps: the first starts immediately, and each ends at the next wait. It is
// stopped when the host's object is deactivated or destroyed, but never in the middle of a step.
namespace engine {

struct RoutineState {
  std::coroutine_handle<> frame;  // null after the routine has ended
  Component* host = nullptr;
  RoutineState* outer = nullptr;  // the routine whose step started or resumed this one
  std::exception_ptr failure;
  bool done = false;
  bool stopped = false;
  bool stepping = true;  // is running at the moment, not waiting
  bool waited = false;   // has reached its first wait
  bool awaited = false;  // another routine awaits this one and receives its exceptions
};

// A handle to a routine. Destroying it doesn't stop the routine.
class Routine {
 public:
  explicit Routine(std::shared_ptr<RoutineState> state) : state(std::move(state)) {}
  Routine(Routine&&) noexcept = default;
  Routine& operator=(Routine&&) noexcept = default;
  ~Routine();

  bool Running() const { return state && !state->done; }
  void Stop();  // the rest of it never runs

  // `co_await routine;` waits until the routine has ended and rethrows its exception, if any.
  struct Awaiter;
  Awaiter operator co_await();

 private:
  std::shared_ptr<RoutineState> state;
};

enum class WaitFor { Frame, GameTime, RealTime, Completion, FixedStep, FrameEnd };

struct RoutinePromise {
  template <class Host, class... Args>
  explicit RoutinePromise(Host& host, Args&...) : RoutinePromise(static_cast<Component&>(host)) {}
  explicit RoutinePromise(Component& host);
  ~RoutinePromise();

  Routine get_return_object() { return Routine(state); }
  std::suspend_never initial_suspend() noexcept { return {}; }
  std::suspend_never final_suspend() noexcept { return {}; }
  void return_void() {}
  void unhandled_exception();

  void Wait(WaitFor reason, double until = 0, const bool* done = nullptr);

  std::shared_ptr<RoutineState> state;
};

namespace detail {
struct Wait {
  WaitFor reason;
  double seconds = 0;
  bool await_ready() const { return false; }
  void await_suspend(std::coroutine_handle<RoutinePromise> frame) const;
  void await_resume() const {}
};

struct CompletionWait {
  const bool* done;
  bool await_ready() const { return *done; }
  void await_suspend(std::coroutine_handle<RoutinePromise> frame) const {
    frame.promise().Wait(WaitFor::Completion, 0, done);
  }
  void await_resume() const {}
};
}  // namespace detail

inline detail::Wait NextFrame() {
  return {WaitFor::Frame};
}
// After OnLateUpdate and layout.
inline detail::Wait EndOfFrame() {
  return {WaitFor::FrameEnd};
}
inline detail::Wait FixedStep() {
  return {WaitFor::FixedStep};
}
inline detail::Wait Seconds(double seconds) {
  return {WaitFor::GameTime, seconds};
}
inline detail::Wait RealSeconds(double seconds) {
  return {WaitFor::RealTime, seconds};
}

// Continues in the same frame if the operation has already finished.
template <class T>
detail::CompletionWait operator co_await(const Operation<T>& operation) {
  return {&operation.State().done};
}

struct Routine::Awaiter {
  std::shared_ptr<RoutineState> state;
  bool await_ready() const { return state->done; }
  void await_suspend(std::coroutine_handle<RoutinePromise> frame) const {
    frame.promise().Wait(WaitFor::Completion, 0, &state->done);
  }
  void await_resume() const {
    if (state->failure) std::rethrow_exception(state->failure);
  }
};

// Part of the World. Resumes waiting routines.
class RoutineScheduler {
 public:
  void RunFrame() { Run(waiting); }
  void RunFixedStep() { Run(atFixedStep); }
  void RunFrameEnd() { Run(atFrameEnd); }
  void Stop(const Component& host);
  void Stop(RoutineState& routine);
  size_t Count() const { return waiting.size() + atFixedStep.size() + atFrameEnd.size(); }

 private:
  friend struct RoutinePromise;
  struct Sleeper {
    RoutineState* routine;
    WaitFor reason;
    double until;
    const bool* done;
    bool Ready() const;
  };
  using Sleepers = std::vector<Sleeper>;

  void Run(Sleepers& sleepers);
  void DestroyStopped();
  template <class Matches>
  void StopWhere(Matches matches);

  Sleepers waiting, atFixedStep, atFrameEnd;
  Sleepers due;                                  // kept as a member to reuse its memory
  std::vector<std::coroutine_handle<>> stopped;  // stopped during their own step; destroyed afterwards
  RoutineState* current = nullptr;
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
