#include "engine/core/BackgroundWork.h"

#include <gtest/gtest.h>

#include "engine/scene/World.h"

// In a world with a stepped clock, the work is done on the main thread, which keeps runs reproducible.
TEST(RunInBackgroundTest, ResultArrivesInALaterFrame) {
  for (const bool isStepped : {false, true}) {
    engine::World world(isStepped);
    std::thread::id worker;
    const auto result = engine::RunInBackground([&] {
      worker = std::this_thread::get_id();
      return std::string("noon");
    });
    const auto failed = engine::RunInBackground([]() -> int { throw std::runtime_error("no network"); });
    EXPECT_FALSE(result.Done());
    while (!result.Done() || !failed.Done()) world.Frame(0.01);
    EXPECT_EQ(result.Value(), "noon");
    EXPECT_EQ(failed.Error(), "no network");
    EXPECT_EQ(worker == std::this_thread::get_id(), isStepped);
  }
}
