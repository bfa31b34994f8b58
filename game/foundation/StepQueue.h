#pragma once
#include <deque>
#include <functional>
#include <memory>

#include "engine/core/Event.h"

namespace foundation {

// What a step returns.
enum class StepResult {
  Wait,             // It isn't done. Call it again in the next frame.
  Next,             // It is done. Call the next step in the next frame.
  NextImmediately,  // It is done. Call the next step in this frame.
  Error,            // It has failed. Drop all steps.
};

// Runs steps one after the other, each for as many frames as it needs. The owner adds the steps and calls `Update`
// every frame. For example, this is how the hero gets into the bonus room:
//
//   steps.Add([this] { return GlideToEntrance(); }).AddCall([this] { EnterRoom(); }).Add([this] { return Fall(); });
//
// These events say how the queue became empty:
//
//   the last step is done     OnFinish, then OnSuccess
//   a step has failed         OnError, then OnFinish
//   Stop() was called         OnFinish
//   Interrupt() was called    OnInterrupt
//   Skip() of the last step   none
class StepQueue {
 public:
  using Step = std::function<StepResult()>;
  using StepWithQueue = std::function<StepResult(StepQueue&)>;

  // At the end of the queue, or before the current step. AddCall adds a step that is done after one call.
  StepQueue& Add(Step step);
  StepQueue& Add(StepWithQueue step);
  StepQueue& AddCall(std::function<void()> function);
  StepQueue& InsertFirst(Step step);
  StepQueue& InsertFirst(StepWithQueue step);

  void Update();
  StepQueue& Skip();  // drops the current step
  StepQueue& Stop();
  StepQueue& Interrupt();

  int Count() const { return static_cast<int>(steps.size()); }

  // Seconds of game time since the current step began. A step that is added to an empty queue begins immediately. There
  // are two exceptions, where the time of the last step goes on until the new one is done: AddCall, and InsertFirst
  // with a StepWithQueue.
  float StepTime() const;

  engine::Event<StepQueue&> OnNext;  // a step has ended, and there is another one
  engine::Event<StepQueue&> OnFinish;
  engine::Event<StepQueue&> OnSuccess;
  engine::Event<StepQueue&> OnInterrupt;
  engine::Event<StepQueue&> OnError;

 private:
  void StartClockIfEmpty();
  void EndStep();

  // Shared, because a running step may clear the queue and must survive until it returns.
  std::deque<std::shared_ptr<StepWithQueue>> steps;
  double stepStart = 0;  // when the current step began
};

}  // namespace foundation
