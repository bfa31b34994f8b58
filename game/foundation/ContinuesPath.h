#pragma once
#include <concepts>
#include <deque>
#include <functional>
#include <memory>
#include <type_traits>
#include <utility>

#include "engine/core/Event.h"

namespace foundation {

// A short script that spreads over frames: turn, then react, then wait for an animation. Its owner adds steps and calls
// `Update` once a frame, which runs the first one. A step takes the path or nothing; one that returns nothing is done.
//   path.Add([this] { return Turned() ? Statuses::Next : Statuses::Wait; }).Add([this] { Roar(); });
class ContinuesPath {
 public:
  enum class Statuses { Next, NextImmediately, Error, Wait };

  template <class Step>
  ContinuesPath& Add(Step step) {
    if (!ReturnsNothing<Step>()) RestartClockIfIdle();
    actions.push_back(Wrapped(std::move(step)));
    return *this;
  }
  template <class Step>
  ContinuesPath& InsertFirst(Step step) {
    if (!std::invocable<Step&, ContinuesPath&>) RestartClockIfIdle();
    actions.push_front(Wrapped(std::move(step)));
    return *this;
  }

  ContinuesPath& Next();       // leaves out the current step; raises no end
  ContinuesPath& Stop();       // drops all steps and raises `OnFinish`
  ContinuesPath& Interrupt();  // the same with `OnInterrupt`
  void Update();

  int Count() const { return static_cast<int>(actions.size()); }
  float DeltaF() const;  // game time spent in the current step, in seconds

  engine::Event<ContinuesPath&> OnNext;
  engine::Event<ContinuesPath&> OnFinish;   // it ended, whatever way but an interruption
  engine::Event<ContinuesPath&> OnSuccess;  // after `OnFinish`, when the last step did its work
  engine::Event<ContinuesPath&> OnInterrupt;
  engine::Event<ContinuesPath&> OnError;

 private:
  // Shared, so that a step that empties its own path lives until it returns.
  using Action = std::shared_ptr<std::function<Statuses(ContinuesPath&)>>;

  template <class Step>
  static constexpr bool ReturnsNothing() {
    if constexpr (std::invocable<Step&, ContinuesPath&>)
      return std::is_void_v<std::invoke_result_t<Step&, ContinuesPath&>>;
    else
      return std::is_void_v<std::invoke_result_t<Step&>>;
  }

  template <class Step>
  static Action Wrapped(Step step) {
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
