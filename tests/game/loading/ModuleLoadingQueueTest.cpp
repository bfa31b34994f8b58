/*
 * Checks a queue that loads weighted modules one after another and is a module itself, so that
 * queues can be nested. LoadModule starts the first module, and each completion starts the next
 * one until none is left. Many tests use modules that finish only when told to, so they need no
 * frames and can look at the queue between any two events. The others use modules that run an
 * action or a routine. Listeners may add modules, throw, or even drop the queue while it is
 * notifying them.
 */
#include "game/loading/ModuleLoadingQueue.h"

#include "game/loading/RoutineHost.h"
#include "tests/support/ExpectLog.h"
#include "tests/support/TestWorld.h"

using loading::ActionModule;
using loading::DefaultModule;
using loading::ModuleLoadingQueue;

namespace {

struct ModuleLoadingQueueTest : testing::Test {
  // The module does nothing by itself. The test keeps it to complete it, fail it or set its
  // progress by hand, while the queue waits for it.
  std::shared_ptr<DefaultModule> Add(float weight = 100) {
    auto module = std::make_shared<DefaultModule>(weight, "working");
    queue->AddModule(module);
    return module;
  }
  TestWorld world;
  std::shared_ptr<ModuleLoadingQueue> queue = std::make_shared<ModuleLoadingQueue>();
};

// Counts once when it starts and once in each later frame. It never ends by itself, so only
// cancelling can stop it.
engine::Routine CountFrames(engine::Component&, int* count) {
  while (true) {
    ++*count;
    co_await engine::NextFrame();
  }
}

std::string ErrorOf(auto call) {
  try {
    call();
  } catch (const std::exception& error) {
    return error.what();
  }
  // A missing exception then shows up as a readable difference between two texts.
  return "no error";
}

}  // namespace

TEST_F(ModuleLoadingQueueTest, ProgressIsWeighted) {
  const auto first = Add(), second = Add(), third = Add();
  queue->LoadModule();
  EXPECT_EQ(queue->LoadingMessage(), "working");
  first->Complete();
  EXPECT_FLOAT_EQ(queue->LoadingProgress(), 1 / 3.0f);
  second->SetLoadingProgress(0.5f);
  EXPECT_FLOAT_EQ(queue->LoadingProgress(), 0.5f);
  second->SetLoadingProgress(0.1f);
  EXPECT_FLOAT_EQ(queue->LoadingProgress(), 0.5f) << "progress never goes back";

  const auto late = Add(200);
  EXPECT_FLOAT_EQ(queue->LoadingProgress(), 0.5f);
  second->Complete();
  third->Complete();
  late->SetLoadingProgress(0.5f);
  // The second module had really reached 0.1, so 90 of it were left when the late one came: 90 +
  // 100 + 200 = 390 for half of the bar. With half of the late module still to go, 100 of these
  // remain, which gives about 0.87.
  EXPECT_NEAR(queue->LoadingProgress(), 1 - 0.5f * 100 / 390, 1e-5f)
      << "the rest of the second module (90), the third (100) and the late one (200) share the rest of the bar";
  late->Complete();
  EXPECT_EQ(queue->LoadingProgress(), 1);
}

TEST_F(ModuleLoadingQueueTest, ModulesAddedByListenersAreLoaded) {
  const auto first = Add();
  std::shared_ptr<DefaultModule> next, last;
  int completions = 0;
  // A module's own listeners are notified before the queue.
  const auto chaining = first->OnLoadingComplete.Connect([&] { next = Add(); });
  const auto adding = queue->OnLoadingComplete.Connect([&] {
    // Only the first completion adds a module. Otherwise, the queue would never come to an end.
    if (++completions == 1) last = Add();
  });
  queue->LoadModule();
  first->Complete();
  // Added while the first module was reporting its completion, so the queue must look for new
  // modules before it calls itself complete.
  EXPECT_TRUE(next->IsLoading());
  EXPECT_EQ(completions, 0);
  next->Complete();
  EXPECT_EQ(completions, 1);
  EXPECT_TRUE(last->IsLoading());
  EXPECT_FALSE(queue->IsLoaded());
  last->Complete();
  // The queue reports completion again after the module that was added during its first report.
  EXPECT_EQ(completions, 2);
  EXPECT_TRUE(queue->IsLoaded());
}

TEST_F(ModuleLoadingQueueTest, ModulesMayCompleteImmediately) {
  std::string order;
  for (const char* name : {"a", "b", "c"}) {
    const auto action = [&order, name] { order += name; };
    queue->AddModule(std::make_shared<ActionModule>(1.0f, "", action, ActionModule::End::Immediately));
  }
  // The whole queue runs within this call, without a single frame.
  queue->LoadModule();
  EXPECT_EQ(order, "abc");
  EXPECT_TRUE(queue->IsLoaded());
}

TEST_F(ModuleLoadingQueueTest, ModulesMayTakeOneFrameEach) {
  int actions = 0;
  const auto action = [&actions] { ++actions; };
  for (int i = 0; i < 2; ++i)
    queue->AddModule(std::make_shared<ActionModule>(1.0f, "", action, ActionModule::End::WithFrame));
  queue->LoadModule();
  // The first action runs at once and the second in the next frame. The queue is only loaded a
  // frame after the last action.
  EXPECT_EQ(actions, 1);
  world.Frames();
  EXPECT_EQ(actions, 2);
  EXPECT_FALSE(queue->IsLoaded());
  world.Frames();
  EXPECT_TRUE(queue->IsLoaded());
}

// The objects that the routine works with may be gone by its next step.
TEST_F(ModuleLoadingQueueTest, CancellingAModuleEndsItsRoutine) {
  int steps = 0;
  const auto begin = [&] { return CountFrames(loading::RoutineHost::Instance(), &steps); };
  queue->AddModule(std::make_shared<loading::RoutineModule>(1.0f, "", begin));
  queue->LoadModule();
  world.Frames(3);
  // One step when the module starts and one in each of the three frames.
  EXPECT_EQ(steps, 4);
  queue->Cancel();
  world.Frames(3);
  EXPECT_EQ(steps, 4);
}

TEST_F(ModuleLoadingQueueTest, InvalidModulesAreRejected) {
  // An empty queue can't be started, though it may be nested while it is still empty, as the next
  // test does.
  EXPECT_EQ(ErrorOf([&] { queue->LoadModule(); }), "The module of type \"loading::ModuleLoadingQueue\" has no modules");
  const auto module = Add();
  EXPECT_EQ(ErrorOf([&] { queue->AddModule(module); }),
            "Trying to add a module of type (loading::DefaultModule) that is already in the queue");
  EXPECT_EQ(ErrorOf([&] { Add(0); }), "Module of type loading::DefaultModule has invalid loading weight");
  EXPECT_EQ(ErrorOf([&] { queue->AddModule(nullptr); }), "Can't add a null module to the queue");
}

TEST_F(ModuleLoadingQueueTest, FailureInANestedModuleFailsTheQueue) {
  const auto outer = std::make_shared<ModuleLoadingQueue>();
  outer->SetLoadingWeight(1);
  // Set before the queue is added to the other one, because a module with an invalid weight, such
  // as 0, is rejected.
  queue->SetLoadingWeight(1);
  outer->AddModule(queue);
  const auto module = Add(), never = Add();
  std::string reason;
  const auto connection = outer->OnLoadingFailed.Connect([&](const std::string& error) { reason = error; });
  outer->LoadModule();
  module->Fail("the bridge is down");
  EXPECT_EQ(reason, "the bridge is down");
  // The failure passes through both queues, and the module behind the failed one must not start.
  EXPECT_FALSE(outer->IsLoading() || queue->IsLoading() || never->IsLoading());
}

TEST_F(ModuleLoadingQueueTest, ExceptionsInActionsAndListenersFailTheQueue) {
  const auto acting = std::make_shared<ActionModule>(
      1.0f, "", [] { throw std::runtime_error("no key"); }, ActionModule::End::WithFrame);
  const auto ending = Add();
  const auto failing = ending->OnLoadingComplete.Connect([] { throw std::runtime_error("no door"); });
  std::string reasons;
  const auto connection = queue->OnLoadingFailed.Connect([&](const std::string& error) { reasons += error + ". "; });
  queue->LoadModule();
  // An exception from a listener fails the queue and also reaches the code that completed the
  // module.
  EXPECT_THROW(ending->Complete(), std::runtime_error);

  ExpectLog("no key");
  queue->AddModule(acting);
  // The queue can be used again after a failure. This time the action throws within LoadModule,
  // where the exception is logged and turned into a failure instead of reaching the caller.
  queue->LoadModule();
  EXPECT_EQ(reasons, "no door. no key. ");
}

TEST_F(ModuleLoadingQueueTest, ListenerMayCancelAndDestroyTheQueue) {
  const auto first = Add(), second = Add();
  const auto dropping = first->OnLoadingComplete.Connect([this] {
    queue->Cancel();
    // Gives up the test's pointer to the queue while the module is still notifying its listeners.
    // Nothing may start the second module after that.
    queue = nullptr;
  });
  queue->LoadModule();
  first->Complete();
  EXPECT_FALSE(second->IsLoading());
}
