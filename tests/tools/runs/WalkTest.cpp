#include "tools/runs/Walk.h"

#include <gtest/gtest.h>

#include <cstdlib>

TEST(Walk, LeadsThroughEveryKindOfDungeon) {
  if (!std::getenv("WITH_ROOMS")) GTEST_SKIP() << "those that are built may be old; ./test sees to it";
  for (int dungeon = 1; dungeon <= 4; ++dungeon) EXPECT_GE(runs::Walk(dungeon, dungeon, 60).rooms, 8);
}
