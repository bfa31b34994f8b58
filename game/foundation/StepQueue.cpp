#include "game/foundation/StepQueue.h"

#include "engine/core/Time.h"

namespace foundation {

// Adding steps

static StepQueue::StepWithQueue IgnoringQueue(StepQueue::Step step) {
  return [step = std::move(step)](StepQueue&) { return step(); };
}

StepQueue& StepQueue::Add(Step step) {
  return Add(IgnoringQueue(std::move(step)));
}

StepQueue& StepQueue::Add(StepWithQueue step) {
  StartClockIfEmpty();
  steps.push_back(std::make_shared<StepWithQueue>(std::move(step)));
  return *this;
}

StepQueue& StepQueue::AddCall(std::function<void()> function) {
  steps.push_back(std::make_shared<StepWithQueue>([function = std::move(function)](StepQueue&) {
    function();
    return StepResult::Next;
  }));
  return *this;
}

StepQueue& StepQueue::InsertFirst(Step step) {
  StartClockIfEmpty();
  return InsertFirst(IgnoringQueue(std::move(step)));
}

StepQueue& StepQueue::InsertFirst(StepWithQueue step) {
  steps.push_front(std::make_shared<StepWithQueue>(std::move(step)));
  return *this;
}

void StepQueue::StartClockIfEmpty() {
  if (steps.empty()) stepStart = engine::Time::Now();
}

float StepQueue::StepTime() const {
  return static_cast<float>(engine::Time::Now() - stepStart);
}

// Running them

void StepQueue::Update() {
  while (!steps.empty()) {
    const std::shared_ptr<StepWithQueue> step = steps.front();
    const StepResult result = (*step)(*this);
    if (result == StepResult::Wait) return;

    // The step may have stopped the queue, or replaced all steps. Then its result no longer matters.
    const bool isStillFirst = !steps.empty() && steps.front() == step;
    if (!isStillFirst) return;

    if (result == StepResult::Error) {
      steps.clear();
      OnError.Raise(*this);
      if (steps.empty()) OnFinish.Raise(*this);  // unless a listener has added new steps
      return;
    }

    EndStep();
    if (steps.empty()) {
      OnFinish.Raise(*this);
      OnSuccess.Raise(*this);
      return;
    }
    if (result == StepResult::Next) return;
  }
}

// Removes the current step and begins the next one.
void StepQueue::EndStep() {
  steps.pop_front();
  if (steps.empty()) return;
  stepStart = engine::Time::Now();
  OnNext.Raise(*this);
}

// Dropping them

StepQueue& StepQueue::Skip() {
  if (!steps.empty()) EndStep();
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
