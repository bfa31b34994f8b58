#include "game/foundation/StepQueue.h"

#include "engine/core/Time.h"

namespace foundation {

// Adding steps

// A step that is added to an empty queue begins immediately.
void StepQueue::RestartClockIfEmpty() {
  if (steps.empty()) stepStart = engine::Time::Now();
}

static StepQueue::StepWithQueue IgnoringQueue(StepQueue::Step step) {
  return [step = std::move(step)](StepQueue&) { return step(); };
}

StepQueue& StepQueue::Add(Step step) {
  return Add(IgnoringQueue(std::move(step)));
}

StepQueue& StepQueue::Add(StepWithQueue step) {
  RestartClockIfEmpty();
  steps.push_back(std::make_shared<StepWithQueue>(std::move(step)));
  return *this;
}

// Doesn't need the clock, because a single call takes no time.
StepQueue& StepQueue::AddCall(std::function<void()> function) {
  steps.push_back(std::make_shared<StepWithQueue>([function = std::move(function)](StepQueue&) {
    function();
    return StepResult::Next;
  }));
  return *this;
}

StepQueue& StepQueue::InsertFirst(Step step) {
  RestartClockIfEmpty();
  return InsertFirst(IgnoringQueue(std::move(step)));
}

// Never restarts the clock, so that the new step can find out when the previous one began.
StepQueue& StepQueue::InsertFirst(StepWithQueue step) {
  steps.push_front(std::make_shared<StepWithQueue>(std::move(step)));
  return *this;
}

// Running them

float StepQueue::StepTime() const {
  return static_cast<float>(engine::Time::Now() - stepStart);
}

void StepQueue::Update() {
  if (steps.empty()) return;
  const std::shared_ptr<StepWithQueue> step = steps.front();
  const StepResult result = (*step)(*this);
  if (result == StepResult::Wait) return;

  // The step itself may have stopped the queue or inserted other steps. Then its result no longer matters.
  const bool isStillCurrent = !steps.empty() && steps.front() == step;
  if (!isStillCurrent) return;

  const bool hasFailed = result == StepResult::Error;
  if (hasFailed) {
    steps.clear();
    onError.Raise(*this);
  } else {
    Next();
  }

  if (steps.empty()) {
    onFinish.Raise(*this);
    if (!hasFailed) onSuccess.Raise(*this);
  } else if (result == StepResult::NextImmediately) {
    Update();
  }
}

StepQueue& StepQueue::Next() {
  if (steps.empty()) return *this;
  steps.pop_front();
  if (steps.empty()) return *this;
  stepStart = engine::Time::Now();
  onNext.Raise(*this);
  return *this;
}

// Dropping them

StepQueue& StepQueue::Stop() {
  if (steps.empty()) return *this;
  steps.clear();
  onFinish.Raise(*this);
  return *this;
}

StepQueue& StepQueue::Interrupt() {
  if (steps.empty()) return *this;
  steps.clear();
  onInterrupt.Raise(*this);
  return *this;
}

}  // namespace foundation
