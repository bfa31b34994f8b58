/*
 * Checks the queue that runs weighted loading steps one after another, where a step is a plain
 * function, a routine lasting several frames or a scene. Start runs the first step at once, and
 * the frames of the test world drive the rest. Steps append to a shared string, which thus shows
 * what ran and in which order. They may also add steps, stop the queue or fail, and the tests then
 * look at its text, progress and state.
 */
#include "game/loading/LoadingQueue.h"

#include "tests/support/ExpectLog.h"
#include "tests/support/TestWorld.h"

using engine::Scene;

namespace {

struct LoadingQueueTest : testing::Test {
  // Adds a step that takes one frame.
  void Add(const std::string& name, float weight = 100) {
    // The name is copied into the step, because the step runs after this method has returned.
    queue.Add(weight, name, [this, name] { done += name + " "; });
  }

  TestWorld world;
  loading::LoadingQueue& queue = loading::LoadingQueue::Instance();
  std::string done;
};

// Takes some frames, and then fails if there is an error.
engine::Routine Work(engine::Component&, int frames, std::string* done, std::string error = {}) {
  // With 0 frames, the error is thrown before the first wait, otherwise in a later frame.
  for (; frames > 0; --frames) co_await engine::NextFrame();
  if (!error.empty()) throw std::runtime_error(error);
  *done += "routine ";
}

}  // namespace

TEST_F(LoadingQueueTest, StepsRunOneAfterAnother) {
  Add("a");
  queue.Add(100, "b", [this] { return Work(queue, 3, &done); });
  queue.Add(100, "c", [this] { Add("d"); });
  queue.Start();
  EXPECT_EQ(done, "a ");
  EXPECT_EQ(queue.Text(), "a") << "the loading screen shows each step for at least a frame";
  // The routine starts in the first frame and waits for three more, so it ends in the fourth. The
  // next step, c, still runs in that frame, and d, which c adds, runs in the fifth.
  world.Frames(3);
  EXPECT_EQ(done, "a ");
  EXPECT_EQ(queue.Text(), "b");
  world.Frames();
  EXPECT_EQ(done, "a routine ");
  EXPECT_TRUE(queue.IsLoading());
  world.Frames();
  EXPECT_EQ(done, "a routine d ");
  EXPECT_FALSE(queue.IsLoading());
}

TEST_F(LoadingQueueTest, ProgressNeverGoesBack) {
  Add("a");
  queue.Add(100, "b", [this] { return Work(queue, 3, &done); });
  Add("c");
  queue.Start();
  world.Frames();
  EXPECT_FLOAT_EQ(queue.Progress(), 1 / 3.0f);
  // Half of b counts as 50, so the bar is at (100 + 50) / 300 = 0.5.
  queue.ShowProgress(0.5f, "half");
  EXPECT_EQ(queue.Text(), "half");
  EXPECT_FLOAT_EQ(queue.Progress(), 0.5f);
  Add("late", 200);
  EXPECT_FLOAT_EQ(queue.Progress(), 0.5f);
  world.Frames(3);
  EXPECT_EQ(queue.Text(), "c");
  // The half that was left is now shared by 50 + 100 + 200 = 350. With b and c done, 200 of these
  // remain, which gives about 0.71.
  EXPECT_FLOAT_EQ(queue.Progress(), 1 - 0.5f * 200 / 350)
      << "what was left of b (50), c and late shared the other half";
  world.Frames();
  EXPECT_EQ(queue.Progress(), 1);
}

TEST_F(LoadingQueueTest, ReservedPartOfTheBarIsForLaterSteps) {
  queue.Add(100, "a", [this] { Add("b"); });
  queue.Reserve(300);
  queue.Start();
  EXPECT_FLOAT_EQ(queue.Progress(), 0.25f) << "100 of 400";
  world.Frames();
  // The weight of b is taken out of the reserved 300, so the total stays 400 and the bar is at 200
  // of 400. The queue ends there, since a reserve is no step to wait for.
  EXPECT_FLOAT_EQ(queue.Progress(), 0.5f);
  EXPECT_FALSE(queue.IsLoading());
}

// The objects that a step works with may be gone by the next frame.
TEST_F(LoadingQueueTest, StoppingEndsTheCurrentStep) {
  queue.Add(100, "a", [this] { return Work(queue, 3, &done); });
  Add("b");
  queue.Start();
  world.Frames();
  queue.Stop();
  // Enough frames for the routine and b to finish if they were still running.
  world.Frames(5);
  EXPECT_EQ(done, "");
  EXPECT_FALSE(queue.IsLoading());
}

TEST_F(LoadingQueueTest, StepMayStopTheQueueToLoadSomethingElse) {
  queue.Add(100, "a", [this] {
    // Drops the remaining step "never" as well. The steps added next form a new load, which starts
    // while the old step is still on the stack.
    queue.Stop();
    Add("b");
    Add("c");
    queue.Start();
  });
  Add("never");
  queue.Start();
  world.Frames(3);
  EXPECT_EQ(done, "b c ");
  EXPECT_FALSE(queue.IsLoading());
}

TEST_F(LoadingQueueTest, SceneIsSetUpBeforeItsFirstUpdate) {
  struct Hall : engine::Component {
    void OnUpdate() override { *done += "update "; }
    // Null until the scene is set up, so an update before that would crash the test.
    std::string* done = nullptr;
  };
  world.buildScene = [](const std::string& name, Scene& scene) { scene.AddObject(name).Add<Hall>(); };
  queue.AddScene(100, "a", "Hall", [this](Scene& scene) {
    done += "set up ";
    scene.Need<Hall>().done = &done;
  });
  Add("b");
  queue.Start();
  world.Frames();
  EXPECT_EQ(done, "set up update b ");
}

TEST_F(LoadingQueueTest, FailedStepEndsTheLoad) {
  world.buildScene = [](const std::string& name, Scene& scene) {
    if (name == "Broken") throw std::runtime_error("line 7");
    scene.AddObject("Wall");
  };
  const struct {
    std::string reason;
    std::function<void()> add;
  } cases[] = {
      {"no key", [this] { queue.Add(100, "", [] { throw std::runtime_error("no key"); }); }},
      {"no door", [this] { queue.Add(100, "", [this] { return Work(queue, 0, &done, "no door"); }); }},
      {"no bridge", [this] { queue.Add(100, "", [this] { return Work(queue, 2, &done, "no bridge"); }); }},
      {"Scene \"Broken\": line 7", [this] { queue.AddScene(100, "", "Broken"); }},
      {"Scene \"Hall\": Hall has no LoadingQueue",
       [this] { queue.AddScene(100, "", "Hall", [](Scene& scene) { scene.Need<loading::LoadingQueue>(); }); }},
  };
  std::string failure;
  const auto connection = queue.onFailed.Connect([&](const std::string& reason) { failure = reason; });
  for (const auto& [reason, add] : cases) {
    ExpectLog("Loading: " + reason);
    add();
    // Must be dropped by the failure, or it would run in the next case, which uses the same queue.
    Add("never");
    queue.Start();
    world.Frames(3);
    EXPECT_EQ(failure, reason);
    EXPECT_FALSE(queue.IsLoading());
  }
  EXPECT_EQ(done, "");
}

TEST_F(LoadingQueueTest, FailureIsLoggedEvenIfTheStepHasStoppedTheQueue) {
  queue.Add(100, "a", [this] {
    queue.Stop();
    throw std::runtime_error("no way back");
  });
  ExpectLog("no way back");
  // The exception stays within the queue and doesn't reach the caller of Start.
  queue.Start();
  EXPECT_FALSE(queue.IsLoading());
}
