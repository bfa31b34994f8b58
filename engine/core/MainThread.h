#pragma once
#include <functional>

// Lets other threads run callbacks on the main thread, where all game code runs.
namespace engine::MainThread {

// Queues `work` for the next RunPosted. Never runs it immediately, not even on the main thread. Thread-safe.
void Post(std::function<void()> work);

void RunPosted();  // called once per frame; exceptions are logged and don't affect the rest of the queue
void DropPosted();
bool IsCurrent();

}  // namespace engine::MainThread
