#pragma once
#include <functional>

// Brings the results of other threads to the main thread, where the game lives.
namespace engine::MainThread {

// Runs the work in a later frame, never inside this call. Any thread may call it.
void Post(std::function<void()> work);

void RunPosted();  // once a frame; an error is logged and the rest goes on
void DropPosted();
bool IsCurrent();

}  // namespace engine::MainThread
