#pragma once
#include <chrono>
#include <functional>
#include <future>
#include <thread>
#include <utility>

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

  bool IsDone() const { return result.wait_for(std::chrono::seconds(0)) == std::future_status::ready; }
  T Get() const { return result.get(); }  // waits until it is done

 private:
  std::shared_future<T> result;
};

}  // namespace foundation
