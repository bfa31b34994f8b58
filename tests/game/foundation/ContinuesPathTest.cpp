/*
 * Checks the ways in which a ContinuesPath, a queue of steps, moves on and ends. A step is a
 * function whose status tells the path to wait, go on, go on within the same Update, or fail. The
 * recorder writes down the events in the order they are raised, so a single text shows both which
 * came and when.
 */
#include "game/foundation/ContinuesPath.h"

#include <gtest/gtest.h>

#include "tests/support/TestWorld.h"

using foundation::ContinuesPath;
using Statuses = ContinuesPath::Statuses;

namespace {

// Records the events of a path, which is a queue of steps.
struct EventRecorder : engine::Listener {
  // Must be made before the path is used, or the first events are lost.
  explicit EventRecorder(ContinuesPath& path) {
    Listen(path.OnNext, [this] { text += "next "; });
    Listen(path.OnFinish, [this] { text += "finish "; });
    Listen(path.OnSuccess, [this] { text += "success "; });
    Listen(path.OnInterrupt, [this] { text += "interrupt "; });
    Listen(path.OnError, [this] { text += "error "; });
  }
  std::string text;
};

auto Step(Statuses status) {
  return [status] { return status; };
}

}  // namespace

TEST(ContinuesPathTest, EachWayToEndAPathRaisesItsOwnEvents) {
  // Each case starts with the same two steps. In the first, one Update runs both, because the
  // first step lets the second follow immediately. Stopping or interrupting twice raises the event
  // once, and a failure drops the steps that are left.
  const struct {
    const char* why;
    std::function<void(ContinuesPath&)> act;
    const char* raised;
  } cases[] = {
      {"the last step is done", [](auto& path) { path.Update(); }, "next finish success "},
      {"a step fails", [](auto& path) { path.InsertFirst(Step(Statuses::Error)).Update(); }, "error finish "},
      {"stopped", [](auto& path) { path.Stop().Stop(); }, "finish "},
      {"interrupted", [](auto& path) { path.Interrupt().Interrupt(); }, "interrupt "},
      {"skipping all steps doesn't finish a path", [](auto& path) { path.Next().Next(); }, "next "},
  };
  for (const auto& [why, act, raised] : cases) {
    ContinuesPath path;
    EventRecorder recorder(path);
    path.Add(Step(Statuses::NextImmediately)).Add(Step(Statuses::Next));
    act(path);
    EXPECT_EQ(recorder.text, raised) << why;
    EXPECT_EQ(path.Count(), 0) << why;
  }
}

TEST(ContinuesPathTest, EachStepHasItsOwnClock) {
  TestWorld world;
  std::vector<float> times;
  ContinuesPath path;
  // Waits at sizes 1 and 2 and moves on at 3, so it needs all three updates.
  path.Add([&](ContinuesPath& running) {
    times.push_back(running.DeltaF());
    return times.size() < 3 ? Statuses::Wait : Statuses::NextImmediately;
  });
  path.Add([&](ContinuesPath& running) {
    times.push_back(running.DeltaF());
    return Statuses::Next;
  });
  for (int i = 0; i < 3; ++i) {
    world.Frames();
    path.Update();
  }
  ASSERT_EQ(times.size(), 4u);
  // The first step has seen three frames of 1/60, so 0.05 seconds. The second runs in the same
  // Update as the end of the first, and its clock starts again at 0.
  EXPECT_NEAR(times[2], 3 / 60.0, 1e-5);
  EXPECT_EQ(times[3], 0);
}

TEST(ContinuesPathTest, StepMayReplaceItsOwnPath) {
  int later = 0;
  ContinuesPath path;
  // Stop empties the queue while one of its steps is still running. The step uses its captures
  // afterwards, so the path has to keep the function alive until it returns.
  path.Add([&path, &later, held = std::make_shared<int>(7)] {
    path.Stop();
    path.Add([&later, held] { later = *held; });
    return Statuses::Next;
  });
  path.Update();
  // The returned Next belongs to the old step and must not remove the new one.
  EXPECT_EQ(path.Count(), 1);
  path.Update();
  EXPECT_EQ(later, 7);
}
