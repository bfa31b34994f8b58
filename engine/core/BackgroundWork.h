#pragma once
#include <functional>
#include <string>
#include <thread>
#include <type_traits>
#include <utility>

#include "engine/core/Log.h"
#include "engine/core/MainThread.h"
#include "engine/core/Operation.h"
#include "engine/core/Time.h"

namespace engine {

// Runs `work` on its own thread and completes the operation on the main thread, with the result or the error. `work`
// must own everything it uses, because it runs to the end even if nobody is waiting for it any more. If the clock is
// stepped (see Time), it runs on the main thread in a later frame instead, which keeps runs reproducible.
template <class Work>
auto RunInBackground(Work work) {
  Operation<std::invoke_result_t<Work&>> operation;
  // Does the work and returns the call that completes the operation.
  auto run = [operation, work = std::move(work)]() mutable -> std::function<void()> {
    try {
      return [operation, result = work()]() mutable { operation.Succeed(std::move(result)); };
    } catch (...) {
      return [operation, reason = MessageOf(std::current_exception())]() mutable { operation.Fail(reason); };
    }
  };
  if (Time::IsStepped())
    MainThread::Post([run]() mutable { run()(); });
  else
    std::thread([run]() mutable { MainThread::Post(run()); }).detach();
  return operation;
}

}  // namespace engine
