/*
 * Checks a queue of steps that Update runs until one of them asks to wait or to go on with the
 * next update. A step's result decides whether it stays, makes way for its successor or ends the
 * queue with an error. The tests record the events raised on the way, the time that steps see, and
 * what happens when a step changes the queue that runs it.
 */
#include "game/foundation/StepQueue.h"

#include <gtest/gtest.h>

#include "tests/support/TestWorld.h"

using foundation::StepQueue;
using foundation::StepResult;

namespace {

struct EventRecorder : engine::Listener {
  // Adds a word for each event, so the text shows their order and number.
  explicit EventRecorder(StepQueue& queue) {
    Listen(queue.onNext, [this] { text += "next "; });
    Listen(queue.onFinish, [this] { text += "finish "; });
    Listen(queue.onSuccess, [this] { text += "success "; });
    Listen(queue.onInterrupt, [this] { text += "interrupt "; });
    Listen(queue.onError, [this] { text += "error "; });
  }
  std::string text;
};

auto Step(StepResult result) {
  return [result] { return result; };
}

}  // namespace

TEST(StepQueueTest, EachWayToEmptyTheQueueRaisesItsOwnEvents) {
  // NextImmediately runs the second step within the same update, so one Update empties the queue.
  // Moving on raises next, while the end of the last step raises finish and success instead.
  // Doubled calls show that stopping or interrupting an empty queue raises nothing more, and that
  // dropping the last step by hand is silent.
  const struct {
    const char* why;
    std::function<void(StepQueue&)> act;
    const char* raised;
  } cases[] = {
      {"the last step is done", [](auto& queue) { queue.Update(); }, "next finish success "},
      {"a step fails", [](auto& queue) { queue.InsertFirst(Step(StepResult::Error)).Update(); }, "error finish "},
      {"stopped", [](auto& queue) { queue.Stop().Stop(); }, "finish "},
      {"interrupted", [](auto& queue) { queue.Interrupt().Interrupt(); }, "interrupt "},
      {"the last step is dropped", [](auto& queue) { queue.Next().Next(); }, "next "},
  };
  for (const auto& [why, act, raised] : cases) {
    StepQueue queue;
    EventRecorder recorder(queue);
    queue.Add(Step(StepResult::NextImmediately)).Add(Step(StepResult::Next));
    act(queue);
    EXPECT_EQ(recorder.text, raised) << why;
    EXPECT_EQ(queue.Count(), 0) << why;
  }
}

TEST(StepQueueTest, EachStepHasItsOwnClock) {
  TestWorld world;
  std::vector<float> times;
  StepQueue queue;
  queue.Add([&](StepQueue& running) {
    times.push_back(running.StepTime());
    // Waits twice. The third call goes on to the second step in the same update, so three updates
    // give four times.
    return times.size() < 3 ? StepResult::Wait : StepResult::NextImmediately;
  });
  queue.Add([&](StepQueue& running) {
    times.push_back(running.StepTime());
    return StepResult::Next;
  });
  for (int i = 0; i < 3; ++i) {
    world.Frames();
    queue.Update();
  }
  ASSERT_EQ(times.size(), 4u);
  EXPECT_NEAR(times[2], 3 / 60.0, 1e-5);
  // The second step starts its own clock at 0, although the first one has used up three frames.
  EXPECT_EQ(times[3], 0);
}

TEST(StepQueueTest, StepMayReplaceAllSteps) {
  int later = 0;
  StepQueue queue;
  // Stop removes the very step that is running, and held is read after that. The queue must keep
  // the running function alive until it returns.
  queue.Add([&queue, &later, held = std::make_shared<int>(7)] {
    queue.Stop();
    queue.AddCall([&later, held] { later = *held; });
    return StepResult::Next;
  });
  queue.Update();
  // The result Next belongs to the step that was removed. It must not drop the one just added.
  EXPECT_EQ(queue.Count(), 1);
  queue.Update();
  EXPECT_EQ(later, 7);
}
