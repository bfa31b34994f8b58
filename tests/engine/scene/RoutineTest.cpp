/*
 * Checks when routines start, wait, end and fail. The routines of Host add to the shared `steps`
 * as they get ahead, and a Note in some of them adds "~" when its routine's local variables are
 * destroyed. The expected strings thus show both the order of events and whether a routine was
 * cleaned up. Calling a routine starts it, and world frames or seconds move it on; `steps` is
 * emptied before each test.
 */
#include "engine/core/Time.h"
#include "engine/scene/Routine.h"
#include "tests/support/ExpectLog.h"
#include "tests/support/TestWorld.h"

using engine::Component;
using engine::Routine;

namespace {

std::string steps;

// Kept as a local variable in a routine, so it's destroyed whether the routine finishes or is
// stopped during a wait.
struct Note {
  ~Note() { steps += "~"; }
};

struct Host : Component {
  Routine Count() {
    const Note note;
    steps += "1";
    co_await engine::NextFrame();
    steps += "2";
    co_await engine::Seconds(0.5);
    steps += "3";
  }

  Routine SwitchOff() {
    const Note note;
    co_await engine::NextFrame();
    Owner().SetActive(false);
    steps += "on ";  // still runs, because a running routine only ends at its next `co_await`
    co_await engine::NextFrame();
    steps += "never ";
  }

  Routine DestroyHost() {
    const Note note;
    // The routine's own host is destroyed while the routine is running. It gets as far as the next
    // wait, where it ends and destroys its note.
    Owner().DestroyNow();
    co_await engine::NextFrame();
    steps += "never ";
  }

  // Has no Note of its own, so a single "~" is expected from the two routines together.
  Routine AwaitDestroyHost() {
    co_await DestroyHost();
    steps += "never ";
  }

  Routine StopLater(Component* other) {
    co_await engine::Seconds(0.1);
    other->StopRoutines();
  }

  Routine Fail(int frames) {
    // With 0 frames the exception is thrown before the first wait, while the caller is still
    // starting the routine.
    for (int i = 0; i < frames; ++i) co_await engine::NextFrame();
    throw std::runtime_error("no luck");
  }

  Routine Catch(int frames) {
    try {
      co_await Fail(frames);
    } catch (const std::runtime_error& error) {
      steps += error.what();
    }
  }

  Routine Await(engine::Operation<int> operation) {
    co_await operation;
    steps += operation.Succeeded() ? std::to_string(operation.Value()) : operation.Error();
  }

  // Optional, so that a test can put another operation in its place while AwaitRequest is waiting.
  std::optional<engine::Operation<int>> request;
  Routine AwaitRequest() {
    co_await *request;
    steps += "done";
  }

  // Takes the name by value, because the routine outlives the call: a reference to a temporary
  // string would dangle after the first wait. It runs until it's stopped.
  Routine NameEachFrame(std::string name) {
    while (true) {
      co_await engine::NextFrame();
      steps += name;
    }
  }
  Routine StartAnother() {
    co_await engine::Seconds(0.1);
    NameEachFrame("started ");
    NameEachFrame("later ");
  }

  Routine AtEnds() {
    for (int i = 0; i < 2; ++i) {
      co_await engine::EndOfFrame();
      steps += std::to_string(engine::Time::Frame());
    }
  }
};

struct LastAct : Component {
  Host* host = nullptr;
  // Starts a routine on another component in the middle of this object's destruction.
  void OnDestroy() override { host->DestroyHost(); }
};

struct RoutineTest : testing::Test {
  void SetUp() override { steps.clear(); }
  TestWorld world;
  Host& host = world.Add().Add<Host>();
};

}  // namespace

TEST_F(RoutineTest, RoutineRunsImmediatelyUntilItsFirstWait) {
  host.Count();
  EXPECT_EQ(steps, "1");
  world.Frames();
  EXPECT_EQ(steps, "12");
  world.Seconds(0.4);
  EXPECT_EQ(steps, "12");
  // 0.4 seconds fall short of the wait of 0.5, and 0.2 more exceed it. The routine then finishes,
  // which destroys its note.
  world.Seconds(0.2);
  EXPECT_EQ(steps, "123~");
}

TEST_F(RoutineTest, RoutineEndsWithItsObjectButFirstRunsToItsNextWait) {
  host.SwitchOff();
  world.Frames(3);
  EXPECT_EQ(steps, "on ~");
  // The host's object is still switched off, and no routine can be started on it.
  EXPECT_THROW(host.Count(), std::logic_error);

  host.Owner().SetActive(true);
  steps.clear();
  host.Count();
  // Count is in its first wait, so it ends right here without reaching "2".
  host.Owner().DestroyNow();
  EXPECT_EQ(steps, "1~");
}

// The host's memory is freed at the end of the frame, so nothing of the routine may be left by then.
TEST_F(RoutineTest, RoutineMayDestroyItsHostAtTheEndOfAFrame) {
  engine::Object& other = world.Add();
  other.Add<LastAct>().host = &host;
  // Takes effect at the end of the frame, when OnDestroy starts a routine that destroys `host` as
  // well.
  other.Destroy();
  world.Frames(2);
  EXPECT_EQ(steps, "~");
}

TEST_F(RoutineTest, AwaitingRoutineIsStoppedTogetherWithTheAwaitedOne) {
  host.AwaitDestroyHost();
  world.Frames(2);
  EXPECT_EQ(steps, "~");
}

TEST_F(RoutineTest, RoutineCanBeStopped) {
  Routine counting = host.Count();
  counting.Stop();
  world.Frames(2);
  EXPECT_EQ(steps, "1~");
}

TEST_F(RoutineTest, RoutineCanBeStoppedByAnother) {
  host.Count();
  world.Add().Add<Host>().StopLater(&host);
  world.Seconds(1);
  // StopLater acts after 0.1 seconds, when Count is in its wait of 0.5, so "3" is missing.
  EXPECT_EQ(steps, "12~");
}

TEST_F(RoutineTest, ExceptionReachesTheAwaitingRoutine) {
  host.Catch(0);
  // Without a wait the exception is caught during the call itself. With 2 frames it has to cross
  // from one resumed routine to the other.
  EXPECT_EQ(steps, "no luck");
  host.Catch(2);
  world.Frames(4);
  EXPECT_EQ(steps, "no luckno luck");
}

TEST_F(RoutineTest, UnawaitedExceptionIsLogged) {
  ExpectLog("no luck");
  host.Fail(0);
  ExpectLog("no luck");
  host.Fail(1);
  world.Frames(2);

  const LogCapture log;
  // Holding on to the routine isn't awaiting it, so its exception must still be logged.
  const Routine kept = host.Fail(1);
  world.Frames(2);
  EXPECT_NE(log.text.find("no luck"), std::string::npos);
}

TEST_F(RoutineTest, AwaitingACompletedOperationContinuesImmediately) {
  engine::Operation<int> operation, early;
  early.Succeed(7);
  host.Await(early);
  host.Await(operation);
  // The completed operation lets its routine run to the end within the call, while the other one
  // keeps waiting.
  EXPECT_EQ(steps, "7");
  world.Frames();
  operation.Fail("nobody home");
  world.Frames();
  EXPECT_EQ(steps, "7nobody home");
}

TEST_F(RoutineTest, AwaitedOperationCanBeReplacedByAnother) {
  const engine::Operation<int> newer;
  host.request.emplace();
  host.AwaitRequest();
  // Overwrites the operation that is being awaited, so the wait can't rely on the contents of
  // `request` staying the same.
  host.request = newer;
  world.Frames(2);
  EXPECT_EQ(steps, "") << "the first one never finishes";
}

TEST_F(RoutineTest, RoutinesCarryOnInTheOrderInWhichTheyWereStarted) {
  Host& other = world.Add().Add<Host>();
  other.NameEachFrame("first ");
  host.StartAnother();
  host.NameEachFrame("last ");
  // Long enough for StartAnother to pass its 0.1 seconds and start its two routines.
  world.Seconds(0.2);
  steps.clear();
  world.Frames();
  // "started " and "later " began after "last ", but they come before it, in the place of the
  // routine that started them.
  EXPECT_EQ(steps, "first started later last ");
}

TEST_F(RoutineTest, EndOfFrameResumesOncePerFrame) {
  host.AtEnds();
  world.Frames(3);
  // The loop waits twice, and each wait ends in a frame of its own: 1, then 2. The third frame
  // adds nothing.
  EXPECT_EQ(steps, "12");
}

TEST_F(RoutineTest, WaitsDontElapseWhileTheGameIsPaused) {
  engine::Time::SetScale(0);
  host.Count();
  world.Seconds(2);
  // At a time scale of 0, the wait for the next frame still ends, which adds "2", but the half
  // second never passes.
  EXPECT_EQ(steps, "12");
}
