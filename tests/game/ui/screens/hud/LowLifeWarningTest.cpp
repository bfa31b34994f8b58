/*
 * Checks that the warning starts below half life, but at 0.55 depends on whether it was already
 * on.
 */
#include "game/ui/screens/hud/LowLifeWarning.h"

#include <gtest/gtest.h>

TEST(LowLifeWarningTest, WarningEndsOnlyWhenTheHeroHasClearlyRecovered) {
  bool isLow = false;
  for (const auto& [life, expected] :
       {std::pair{0.51f, false}, {0.49f, true}, {0.55f, true}, {0.61f, false}, {0.55f, false}}) {
    isLow = ui::LowLifeWarning::IsLow(life, isLow);
    EXPECT_EQ(isLow, expected) << life;
  }
}
