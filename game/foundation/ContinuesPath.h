#pragma once
#include <concepts>
#include <deque>
#include <functional>
#include <memory>
#include <type_traits>
#include <utility>

#include "engine/core/Event.h"

namespace foundation {

// A queue of steps that run over several frames: turn, react, then wait for an animation. The owner adds steps and
// calls `Update` every frame, which runs the first one. Steps take either the path or no arguments. A step that returns
// void is done after one call.
//   path.Add([this] { return Turned() ? Statuses::Next : Statuses::Wait; }).Add([this] { Roar(); });
class ContinuesPath {
 public:
  // `Next` goes on to the following step in the next frame, `NextImmediately` in this one. `Wait` repeats the step.
  enum class Statuses { Next, NextImmediately, Error, Wait };

  // A step added to an empty path restarts the clock of `DeltaF`. There are two exceptions: `Add` with a step that
  // returns void, and `InsertFirst` with a step that takes the path.
  template <class Step>
  ContinuesPath& Add(Step step) {
    if (!ReturnsNothing<Step>()) RestartClockIfIdle();
    actions.push_back(Wrap(std::move(step)));
    return *this;
  }
  template <class Step>
  ContinuesPath& InsertFirst(Step step) {
    if (!std::invocable<Step&, ContinuesPath&>) RestartClockIfIdle();
    actions.push_front(Wrap(std::move(step)));
    return *this;
  }

  ContinuesPath& Next();       // skips the current step; never raises `OnFinish`
  ContinuesPath& Stop();       // drops all steps and raises `OnFinish`
  ContinuesPath& Interrupt();  // drops all steps and raises `OnInterrupt`
  void Update();

  int Count() const { return static_cast<int>(actions.size()); }
  float DeltaF() const;  // game time spent in the current step, in seconds

  engine::Event<ContinuesPath&> OnNext;
  engine::Event<ContinuesPath&> OnFinish;   // after the last step, an error or `Stop`
  engine::Event<ContinuesPath&> OnSuccess;  // after `OnFinish`, unless a step failed or `Stop` was called
  engine::Event<ContinuesPath&> OnInterrupt;
  engine::Event<ContinuesPath&> OnError;

 private:
  // Shared, because a running step may clear the path and must survive until it returns.
  using Action = std::shared_ptr<std::function<Statuses(ContinuesPath&)>>;

  template <class Step>
  static constexpr bool ReturnsNothing() {
    if constexpr (std::invocable<Step&, ContinuesPath&>)
      return std::is_void_v<std::invoke_result_t<Step&, ContinuesPath&>>;
    else
      return std::is_void_v<std::invoke_result_t<Step&>>;
  }

  template <class Step>
  static Action Wrap(Step step) {
    return std::make_shared<std::function<Statuses(ContinuesPath&)>>(
        [step = std::move(step)](ContinuesPath& path) mutable {
          const auto run = [&] {
            if constexpr (std::invocable<Step&, ContinuesPath&>)
              return step(path);
            else
              return step();
          };
          if constexpr (!ReturnsNothing<Step>()) return run();
          run();
          return Statuses::Next;
        });
  }

  void RestartClockIfIdle();
  void Advance();

  std::deque<Action> actions;
  double switchTime = 0;
};

}  // namespace foundation
