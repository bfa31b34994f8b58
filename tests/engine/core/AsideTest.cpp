/*
 * Runs a job that returns text and one that throws, then runs frames until both are done. A
 * stepped world does the work on the main thread, any other world on a different one.
 */
#include "engine/core/Aside.h"

#include <gtest/gtest.h>

#include "engine/scene/World.h"

TEST(RunAside, EndsOnTheMainThreadInALaterFrame) {
  for (const bool isStepped : {false, true}) {
    engine::World world(isStepped);
    std::thread::id worker;
    const auto answer = engine::RunAside([&] {
      worker = std::this_thread::get_id();
      return std::string("noon");
    });
    const auto failed = engine::RunAside([]() -> int { throw std::runtime_error("no network"); });
    EXPECT_FALSE(answer.Done());
    while (!answer.Done() || !failed.Done()) world.Frame(0.01);
    EXPECT_EQ(answer.Value(), "noon");
    EXPECT_EQ(failed.Error(), "no network");
    EXPECT_EQ(worker == std::this_thread::get_id(), isStepped);
  }
}
