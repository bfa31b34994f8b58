/*
 * Checks that the value of a curve at a level is the sum of its changes up to that level, and that
 * it stays the same after the last one.
 */
#include "tools/tables/Curves.h"

#include <gtest/gtest.h>

TEST(CurvesTest, ChangesAddUpAndStay) {
  const tables::Curves curves({}, {},
                              {{.Curve = tables::Curve::BossLife, .From = 1, .To = 1, .Change = 1},
                               {.Curve = tables::Curve::BossLife, .From = 25, .To = 27, .Change = .08f},
                               {.Curve = tables::Curve::FightLength, .From = 2, .To = 9, .Change = 3},
                               {.Curve = tables::Curve::BossLife, .From = 27, .To = 27, .Change = -.1f}});
  const auto bossLife = [&](int level) { return curves.At(tables::Curve::BossLife, level); };
  EXPECT_FLOAT_EQ(bossLife(24), 1);
  EXPECT_FLOAT_EQ(bossLife(26), 1.16f);
  // 1 + 3 * .08 - .1: both rows that cover level 27 count.
  EXPECT_FLOAT_EQ(bossLife(27), 1.14f);
  EXPECT_FLOAT_EQ(bossLife(60), 1.14f);
}
