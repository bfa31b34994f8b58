/*
 * Walks through dungeons 1 to 4 with a fixed seed and expects at least 8 rooms from each walk of
 * 60 seconds.
 */
#include "tools/runs/Walk.h"

#include <gtest/gtest.h>

#include <cstdlib>

TEST(WalkTest, HeroWalksThroughTheFirstDungeons) {
  if (!std::getenv("WITH_BUILT_CONTENT")) GTEST_SKIP() << "the built rooms may be outdated; run ./test instead";
  constexpr int seed = 1;
  constexpr double seconds = 60;
  for (int dungeon = 1; dungeon <= 4; ++dungeon) EXPECT_GE(runs::Walk(seed, dungeon, seconds).rooms, 8);
}
