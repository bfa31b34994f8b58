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

// Runs the work on a thread of its own, and ends the operation on the main thread with what it returned or threw. The
// work must hold all that it uses: it runs to its end even if nobody waits any more. With a stepped clock the main
// thread does it in a later frame, so that a run repeats exactly.
template <class Work>
auto RunAside(Work work) {
  Operation<std::invoke_result_t<Work&>> operation;
  auto run = [operation, work = std::move(work)]() mutable -> std::function<void()> {
    try {
      return [operation, result = work()]() mutable { operation.Succeed(std::move(result)); };
    } catch (...) {
      return [operation, reason = MessageOf(std::current_exception())]() mutable { operation.Fail(reason); };
    }
  };
  if (Time::Stepped())
    MainThread::Post([run]() mutable { run()(); });
  else
    std::thread([run]() mutable { MainThread::Post(run()); }).detach();
  return operation;
}

}  // namespace engine
