/*
 * Checks foundation::Future, which runs a function in the background and gives its result to
 * callers who wait or to a component in the world.
 */
#include "game/foundation/Future.h"

#include <gtest/gtest.h>

#include "tests/support/TestWorld.h"

using foundation::Future;

TEST(Future, GivesTheDefaultWhenTimeIsUpAndTheResultLater) {
  // Holds the function back until the test allows it to end, so the test doesn't depend on timing.
  std::promise<void> signal;
  const Future<int> future([&] {
    signal.get_future().wait();
    return 7;
  });
  EXPECT_FALSE(future.IsDone());
  EXPECT_EQ(future.Get(5), 0);
  signal.set_value();
  // Must give 7 even if the function is still about to return, so a limit of 0 doesn't mean giving
  // up at once.
  EXPECT_EQ(future.Get(0), 7);
  EXPECT_TRUE(future.IsDone());
}

TEST(Future, PassesOnTheErrorEachTime) {
  const Future<int> future([]() -> int { throw std::runtime_error("no network"); });
  EXPECT_THROW(future.Get(), std::runtime_error);
  // Unlike std::future, it keeps the error after the first call.
  EXPECT_THROW(future.Get(50), std::runtime_error);
}

TEST(Future, TellsItsHostOnceAFrame) {
  struct Host : engine::Component {};
  TestWorld world;
  std::promise<int> signal;
  int told = 0;
  const Future<int> future([&] { return signal.get_future().get(); });
  const auto waiting = future.Then(world.Add().Add<Host>(), [&](int value) { told = value; });
  world.Frames(3);
  EXPECT_EQ(told, 0);
  signal.set_value(7);
  // Waits for the function to end, so that the next frame is sure to find the result.
  future.Get();
  world.Frames();
  EXPECT_EQ(told, 7);
}
