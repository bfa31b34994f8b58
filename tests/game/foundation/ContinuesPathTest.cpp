#include "game/foundation/ContinuesPath.h"

#include <gtest/gtest.h>

#include "tests/support/TestWorld.h"

using foundation::ContinuesPath;
using Statuses = ContinuesPath::Statuses;

TEST(ContinuesPath, GivesEachStepItsOwnClock) {
  TestWorld world;
  std::vector<float> times;
  ContinuesPath path;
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
  EXPECT_NEAR(times[2], 3 / 60.0, 1e-5);
  EXPECT_EQ(times[3], 0);
}

TEST(ContinuesPath, LetsAStepReplaceItsOwnPath) {
  int later = 0;
  ContinuesPath path;
  path.Add([&path, &later, held = std::make_shared<int>(7)] {
    path.Stop();
    path.Add([&later, held] { later = *held; });
    return Statuses::Next;
  });
  path.Update();
  EXPECT_EQ(later, 0);
  path.Update();
  EXPECT_EQ(later, 7);
}
