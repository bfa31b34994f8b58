#pragma once
#include <coroutine>
#include <exception>
#include <memory>
#include <type_traits>
#include <vector>

#include "engine/core/Operation.h"
#include "engine/scene/Component.h"

// Work that spreads over frames, written from top to bottom:
//   engine::Routine Portal::Open() {
//     co_await engine::Seconds(0.5f);
//     ...
//   }
// It is a member of its host, or a static function whose first argument is the host; arguments go by value. It runs at
// once up to its first wait, and ends when its host's object is deactivated or destroyed, never in the middle of a
// step.
namespace engine {

struct RoutineState {
  std::coroutine_handle<> frame;  // none once it has ended
  Component* host = nullptr;
  RoutineState* outer = nullptr;  // the routine in whose step this one's step runs
  std::exception_ptr failure;
  bool done = false;
  bool stopped = false;
  bool stepping = true;
  bool waited = false;   // at its first wait, or past it
  bool awaited = false;  // somebody else hears of its failure
};

// The handle of a routine. It may be dropped: the routine goes on.
class Routine {
 public:
  explicit Routine(std::shared_ptr<RoutineState> state) : state(std::move(state)) {}
  Routine(Routine&&) noexcept = default;
  Routine& operator=(Routine&&) noexcept = default;
  ~Routine();

  bool Running() const { return state && !state->done; }
  void Stop();  // what it has not done yet is never done

  // co_await fill;   waits for its end and passes its failure on
  struct Ending;
  Ending operator co_await();

 private:
  std::shared_ptr<RoutineState> state;
};

enum class WaitFor { Frame, GameTime, RealTime, Answer, FixedStep, FrameEnd };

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

  void Wait(WaitFor reason, double until = 0, const bool* answered = nullptr);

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

struct AnswerWait {
  const bool* done;
  bool await_ready() const { return *done; }
  void await_suspend(std::coroutine_handle<RoutinePromise> frame) const {
    frame.promise().Wait(WaitFor::Answer, 0, done);
  }
  void await_resume() const {}
};
}  // namespace detail

inline detail::Wait NextFrame() {
  return {WaitFor::Frame};
}
inline detail::Wait EndOfFrame() {
  return {WaitFor::FrameEnd};
}  // after late updates and layout
inline detail::Wait FixedStep() {
  return {WaitFor::FixedStep};
}
inline detail::Wait Seconds(double seconds) {
  return {WaitFor::GameTime, seconds};
}
inline detail::Wait RealSeconds(double seconds) {
  return {WaitFor::RealTime, seconds};
}

// An operation that has finished already goes on in the same frame.
template <class T>
detail::AnswerWait operator co_await(const Operation<T>& operation) {
  return {&operation.State().done};
}

struct Routine::Ending {
  std::shared_ptr<RoutineState> state;
  bool await_ready() const { return state->done; }
  void await_suspend(std::coroutine_handle<RoutinePromise> frame) const {
    frame.promise().Wait(WaitFor::Answer, 0, &state->done);
  }
  void await_resume() const {
    if (state->failure) std::rethrow_exception(state->failure);
  }
};

// Part of the world: resumes what waits.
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
    const bool* answered;
    bool Ready() const;
  };
  using Sleepers = std::vector<Sleeper>;

  void Run(Sleepers& sleepers);
  void DestroyStopped();
  template <class Matches>
  void StopWhere(Matches matches);

  Sleepers waiting, atFixedStep, atFrameEnd;
  Sleepers due;                                  // kept to reuse its memory
  std::vector<std::coroutine_handle<>> stopped;  // stopped in the middle of their own step
  RoutineState* current = nullptr;
};

}  // namespace engine

// A lambda's captures die before the routine does, and a reference may: neither is let through.
template <class Host, class... Args>
struct std::coroutine_traits<engine::Routine, Host, Args...> {
  static_assert(std::is_base_of_v<engine::Component, std::remove_cvref_t<Host>>,
                "a routine is a member of its host, or a static function whose first argument is the host");
  static_assert((!std::is_reference_v<Args> && ...), "a routine takes its arguments by value");
  using promise_type = engine::RoutinePromise;
};
