#pragma once
#include <concepts>
#include <deque>
#include <functional>
#include <memory>
#include <type_traits>
#include <utility>

#include "engine/core/Event.h"

namespace foundation {

// A path is a queue of steps that take several frames, for example: turn, react, then wait for an animation. The owner
// adds the steps and calls `Update` every frame. That runs the first step, which says whether it is done.
//   path.Add([this] { return Turned() ? Statuses::Next : Statuses::Wait; }).Add([this] { Roar(); });
//
// A step is a function without arguments, or one that takes the path. If it returns nothing, it is done after one call.
//
// There are four ways to the end, and each raises other events:
// - The last step is done: OnFinish, then OnSuccess.
// - A step fails: OnError, then OnFinish. The other steps are dropped.
// - The owner calls Stop: OnFinish.
// - The owner calls Interrupt: OnInterrupt.
class ContinuesPath {
 public:
  // What to do after a step has run
  enum class Statuses {
    Next,             // it is done; run the next step in the next frame
    NextImmediately,  // it is done; run the next step in this frame
    Error,            // it has failed
    Wait,             // it isn't done; run it again in the next frame
  };

  template <class Step>
  ContinuesPath& Add(Step step);  // as the last one
  template <class Step>
  ContinuesPath& InsertFirst(Step step);

  void Update();
  ContinuesPath& Stop();
  ContinuesPath& Interrupt();
  ContinuesPath& Next();  // skips the current step; raises only OnNext, even if it was the last one

  int Count() const { return static_cast<int>(actions.size()); }
  float DeltaF() const;  // seconds of game time since the current step began

  engine::Event<ContinuesPath&> OnNext;  // another step begins
  engine::Event<ContinuesPath&> OnFinish;
  engine::Event<ContinuesPath&> OnSuccess;
  engine::Event<ContinuesPath&> OnInterrupt;
  engine::Event<ContinuesPath&> OnError;

 private:
  // Shared, because a running step may clear the path and must survive until it returns.
  using Action = std::shared_ptr<std::function<Statuses(ContinuesPath&)>>;

  void RestartClockIfIdle();

  std::deque<Action> actions;
  double switchTime = 0;  // when the current step began
};

namespace detail {

template <class Step>
constexpr bool takesPath = std::invocable<Step&, ContinuesPath&>;

template <class Step>
decltype(auto) Run(Step& step, ContinuesPath& path) {
  if constexpr (takesPath<Step>)
    return step(path);
  else
    return step();
}

template <class Step>
constexpr bool returnsNothing = std::is_void_v<decltype(Run(std::declval<Step&>(), std::declval<ContinuesPath&>()))>;

// Gives all kinds of steps the same form.
template <class Step>
auto Unified(Step step) {
  return [step = std::move(step)](ContinuesPath& path) mutable {
    if constexpr (returnsNothing<Step>) {
      Run(step, path);
      return ContinuesPath::Statuses::Next;
    } else {
      return Run(step, path);
    }
  };
}

}  // namespace detail

template <class Step>
ContinuesPath& ContinuesPath::Add(Step step) {
  // A step that returns nothing is done immediately, so it needs no clock.
  if (!detail::returnsNothing<Step>) RestartClockIfIdle();
  actions.push_back(std::make_shared<Action::element_type>(detail::Unified(std::move(step))));
  return *this;
}

template <class Step>
ContinuesPath& ContinuesPath::InsertFirst(Step step) {
  // A step that takes the path can measure time from when the previous steps ended.
  if (!detail::takesPath<Step>) RestartClockIfIdle();
  actions.push_front(std::make_shared<Action::element_type>(detail::Unified(std::move(step))));
  return *this;
}

}  // namespace foundation
