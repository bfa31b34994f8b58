#include "game/foundation/StepQueue.h"

#include "engine/core/Time.h"

namespace foundation {

// Adding steps. `stepStart` is set when a step begins: here if the queue is empty, otherwise in RemoveCurrentStep.

static StepQueue::StepWithQueue IgnoringQueue(StepQueue::Step step) {
  return [step = std::move(step)](StepQueue&) { return step(); };
}

StepQueue& StepQueue::Add(Step step) {
  return Add(IgnoringQueue(std::move(step)));
}

StepQueue& StepQueue::Add(StepWithQueue step) {
  const bool beginsNow = steps.empty();
  if (beginsNow) stepStart = engine::Time::Now();
  steps.push_back(std::make_shared<StepWithQueue>(std::move(step)));
  return *this;
}

// Doesn't set `stepStart`, because nobody measures the time of a single call.
StepQueue& StepQueue::AddCall(std::function<void()> function) {
  steps.push_back(std::make_shared<StepWithQueue>([function = std::move(function)](StepQueue&) {
    function();
    return StepResult::Next;
  }));
  return *this;
}

StepQueue& StepQueue::InsertFirst(Step step) {
  if (steps.empty()) return Add(std::move(step));
  return InsertFirst(IgnoringQueue(std::move(step)));
}

// Never sets `stepStart`, not even if the queue is empty. So the new step can find out when the step that ran last
// began.
StepQueue& StepQueue::InsertFirst(StepWithQueue step) {
  steps.push_front(std::make_shared<StepWithQueue>(std::move(step)));
  return *this;
}

// Running them

float StepQueue::StepTime() const {
  return static_cast<float>(engine::Time::Now() - stepStart);
}

void StepQueue::Update() {
  while (!steps.empty()) {
    const std::shared_ptr<StepWithQueue> step = steps.front();
    const StepResult result = (*step)(*this);
    if (result == StepResult::Wait) return;

    // The step itself may have stopped the queue or inserted other steps. Then its result no longer matters.
    const bool isStillCurrent = !steps.empty() && steps.front() == step;
    if (!isStillCurrent) return;

    const bool hasFailed = result == StepResult::Error;
    if (hasFailed) {
      steps.clear();
      OnError.Raise(*this);
    } else {
      RemoveCurrentStep();
    }

    if (steps.empty()) {
      OnFinish.Raise(*this);
      if (!hasFailed) OnSuccess.Raise(*this);
      return;
    }
    if (result != StepResult::NextImmediately) return;
  }
}

void StepQueue::RemoveCurrentStep() {
  steps.pop_front();
  if (steps.empty()) return;
  stepStart = engine::Time::Now();
  OnNext.Raise(*this);
}

// Dropping them

StepQueue& StepQueue::Skip() {
  if (!steps.empty()) RemoveCurrentStep();
  return *this;
}

StepQueue& StepQueue::Stop() {
  if (steps.empty()) return *this;
  steps.clear();
  OnFinish.Raise(*this);
  return *this;
}

StepQueue& StepQueue::Interrupt() {
  if (steps.empty()) return *this;
  steps.clear();
  OnInterrupt.Raise(*this);
  return *this;
}

}  // namespace foundation
