#include "tools/runs/Walk.h"

#include <gtest/gtest.h>

#include "engine/data/Files.h"
#include "engine/data/Folders.h"

TEST(Walk, LeadsThroughEveryKindOfDungeon) {
  if (!engine::Files(engine::BuiltContentFolder()).Exists("rooms/icecave/checked")) GTEST_SKIP() << "without rooms";
  for (int dungeon = 1; dungeon <= 4; ++dungeon) EXPECT_GE(runs::Walk(dungeon, dungeon, 60).rooms, 8);
}
