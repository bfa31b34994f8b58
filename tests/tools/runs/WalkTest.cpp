#include "tools/runs/Walk.h"

#include <gtest/gtest.h>

#include <cstdlib>

TEST(WalkTest, HeroWalksThroughEveryKindOfDungeon) {
  if (!std::getenv("WITH_ROOMS")) GTEST_SKIP() << "the built rooms may be outdated; run ./test instead";
  for (int dungeon = 1; dungeon <= 4; ++dungeon) EXPECT_GE(runs::Walk(dungeon, dungeon, 60).rooms, 8);
}
