#pragma once
#include <concepts>
#include <deque>
#include <functional>
#include <memory>
#include <type_traits>
#include <utility>

namespace foundation {

// A short script that spreads over frames: turn, then react, then wait for an animation. Its owner adds steps and calls
// `Update` once a frame, which runs the first one. A step takes the path or nothing; one that returns nothing is done.
//   path.Add([this] { return Turned() ? Statuses::Next : Statuses::Wait; }).Add([this] { Roar(); });
class ContinuesPath {
 public:
  enum class Statuses { Next, NextImmediately, Wait };

  template <class Step>
  ContinuesPath& Add(Step step) {
    if (actions.empty()) RestartClock();
    actions.push_back(std::make_shared<std::function<Statuses(ContinuesPath&)>>(Wrapped(std::move(step))));
    return *this;
  }
  void Update();
  void Stop() { actions.clear(); }
  float DeltaF() const;  // game time spent in the current step, in seconds

 private:
  template <class Step>
  static auto Wrapped(Step step) {
    return [step = std::move(step)](ContinuesPath& path) mutable {
      const auto run = [&] {
        if constexpr (std::invocable<Step&, ContinuesPath&>)
          return step(path);
        else
          return step();
      };
      if constexpr (!std::is_void_v<decltype(run())>) return run();
      run();
      return Statuses::Next;
    };
  }
  void RestartClock();

  // Shared, so that a step that empties its own path lives until it returns.
  std::deque<std::shared_ptr<std::function<Statuses(ContinuesPath&)>>> actions;
  double switchTime = 0;
};

}  // namespace foundation
