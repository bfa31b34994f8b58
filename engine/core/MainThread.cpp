/*
 * Keeps a queue of callbacks that threads fill under a lock and RunPosted empties in order of
 * posting.
 */
#include "engine/core/MainThread.h"

#include <mutex>
#include <thread>
#include <vector>

#include "engine/core/Log.h"

namespace engine::MainThread {

namespace {
std::mutex lock;
// Never destroyed, because other threads may still post while the program exits.
std::vector<std::function<void()>>& posted = *new std::vector<std::function<void()>>;
// Set during static initialisation, so that has to happen on the main thread.
const std::thread::id mainThread = std::this_thread::get_id();

// Swapping the queue out lets callbacks run without the lock. They can call Post without a
// deadlock, and that work waits for the next RunPosted.
std::vector<std::function<void()>> TakePosted() {
  const std::lock_guard guard(lock);
  return std::exchange(posted, {});
}
}  // namespace

void Post(std::function<void()> work) {
  const std::lock_guard guard(lock);
  posted.push_back(std::move(work));
}

void RunPosted() {
  for (auto& work : TakePosted()) {
    try {
      work();
    } catch (...) {
      WriteException(std::current_exception(), "A callback on the main thread failed");
    }
  }
}

void DropPosted() {
  TakePosted();
}

bool IsCurrent() {
  return std::this_thread::get_id() == mainThread;
}

}  // namespace engine::MainThread
