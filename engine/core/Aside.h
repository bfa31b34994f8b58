#pragma once
#include <string>
#include <thread>
#include <type_traits>
#include <utility>

#include "engine/core/Log.h"
#include "engine/core/MainThread.h"
#include "engine/core/Operation.h"

namespace engine {

// Runs the work on a thread of its own, and ends the operation on the main thread with what it returned or threw. The
// work must hold all that it uses: it runs to its end even if nobody waits any more.
template <class Work>
auto RunAside(Work work) {
  Operation<std::invoke_result_t<Work&>> operation;
  std::thread([operation, work = std::move(work)]() mutable {
    try {
      MainThread::Post([operation, result = work()]() mutable { operation.Succeed(std::move(result)); });
    } catch (...) {
      const std::string reason = MessageOf(std::current_exception());
      MainThread::Post([operation, reason]() mutable { operation.Fail(reason); });
    }
  }).detach();
  return operation;
}

}  // namespace engine
