#pragma once
#include <chrono>
#include <functional>
#include <future>
#include <thread>
#include <utility>

#include "engine/scene/Routine.h"

namespace foundation {

// A function that runs on a thread of its own, from the moment this is made. It must hold all that it uses: it runs to
// its end also when this is gone. An error of the function reaches whoever asks for the result, each time.
template <class T>
class Future {
 public:
  explicit Future(std::function<T()> function) {
    std::packaged_task<T()> task(std::move(function));
    result = task.get_future().share();
    std::thread(std::move(task)).detach();
  }

  bool IsDone() const { return IsDone(result); }  // never blocks
  T Get() const { return result.get(); }          // blocks until it is done

  // The default value when the time is up; without a limit below 1.
  T Get(int millisecondsTimeout) const {
    const std::chrono::milliseconds limit(millisecondsTimeout);
    if (millisecondsTimeout >= 1 && result.wait_for(limit) != std::future_status::ready) return {};
    return result.get();
  }

  // Calls the action in a later frame, once it is done, unless the host has gone by then.
  engine::Routine Then(engine::Component& host, std::function<void(T)> action) const {
    return WaitUntilDone(host, result, std::move(action));
  }

 private:
  static bool IsDone(const std::shared_future<T>& result) {
    return result.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
  }

  static engine::Routine WaitUntilDone(engine::Component&, std::shared_future<T> result,
                                       std::function<void(T)> action) {
    do co_await engine::NextFrame();
    while (!IsDone(result));
    action(result.get());
  }

  std::shared_future<T> result;
};

}  // namespace foundation
