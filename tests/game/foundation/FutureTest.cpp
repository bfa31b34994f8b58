#include "game/foundation/Future.h"

#include <gtest/gtest.h>

using foundation::Future;

TEST(Future, IsDoneOnceItsFunctionHasReturned) {
  std::promise<void> signal;
  const Future<int> future([&] {
    signal.get_future().wait();
    return 7;
  });
  EXPECT_FALSE(future.IsDone());
  signal.set_value();
  EXPECT_EQ(future.Get(), 7);
  EXPECT_TRUE(future.IsDone());
}

TEST(Future, PassesOnTheErrorEachTime) {
  const Future<int> future([]() -> int { throw std::runtime_error("no network"); });
  EXPECT_THROW(future.Get(), std::runtime_error);
  EXPECT_THROW(future.Get(), std::runtime_error);
}
