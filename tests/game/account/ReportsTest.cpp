#include "game/account/Reports.h"

#include <gtest/gtest.h>

TEST(Reports, TellsRepetitionsFromNewErrors) {
  account::Repetitions errors;
  for (int i = 1; i <= 6; ++i) EXPECT_EQ(errors.Count("no gold", 0.1 * i), i);
  EXPECT_EQ(errors.Count("no crystals", 0.7), 1);
  EXPECT_EQ(errors.Count("no gold", 2), 1) << "after a pause";
}
