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
class StepQueue {
 public:
  using Step = std::function<StepResult()>;
  using StepWithQueue = std::function<StepResult(StepQueue&)>;  // for steps that need StepTime()

  StepQueue& Add(Step step);
  StepQueue& Add(StepWithQueue step);
  StepQueue& AddCall(std::function<void()> function);  // a step that is done after one call
  // The new step runs before the current one, which then begins again.
  StepQueue& InsertFirst(Step step);
  StepQueue& InsertFirst(StepWithQueue step);

  void Update();
  int Count() const { return static_cast<int>(steps.size()); }
  float StepTime() const;  // seconds of game time since the current step began

  StepQueue& Next();       // drops the current step and begins the next one, if any
  StepQueue& Stop();       // drops all steps
  StepQueue& Interrupt();  // drops all steps, but raises onInterrupt instead of onFinish

  engine::Event<StepQueue&> onNext;       // the next step begins
  engine::Event<StepQueue&> onError;      // a step has failed; onFinish follows
  engine::Event<StepQueue&> onFinish;     // the last step is done, a step has failed, or Stop() was called
  engine::Event<StepQueue&> onSuccess;    // the last step is done; raised after onFinish
  engine::Event<StepQueue&> onInterrupt;  // Interrupt() was called

 private:
  void RestartClockIfEmpty();

  // Shared, because a running step may clear the queue and must survive until it returns.
  std::deque<std::shared_ptr<StepWithQueue>> steps;
  double stepStart = 0;  // game time at which the current step began
};

}  // namespace foundation
