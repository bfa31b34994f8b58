#include "engine/core/Aside.h"

#include <gtest/gtest.h>

#include <future>

#include "tests/support/TestWorld.h"

TEST(RunAside, EndsOnTheMainThreadInALaterFrame) {
  TestWorld world;
  std::promise<std::string> signal;
  const auto answer = engine::RunAside([&] { return signal.get_future().get(); });
  const auto failed = engine::RunAside([]() -> int { throw std::runtime_error("no network"); });
  world.Frames(3);
  EXPECT_FALSE(answer.Done());
  signal.set_value("noon");
  while (!answer.Done() || !failed.Done()) world.Frames();
  EXPECT_EQ(answer.Value(), "noon");
  EXPECT_EQ(failed.Error(), "no network");
}
