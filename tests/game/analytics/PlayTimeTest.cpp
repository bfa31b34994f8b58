/*
 * Checks that 125 seconds of play still count as 2 full minutes after a pause of 299 seconds, but
 * as 0 after 301.
 */
#include "game/analytics/PlayTime.h"

#include <gtest/gtest.h>

#include "tests/support/TestWorld.h"

TEST(PlayTimeTest, PlayTimeStartsAgainAfterALongPause) {
  const struct {
    double pause;
    int minutes;
  } cases[] = {{299, 2}, {301, 0}};
  for (const auto& [pause, minutes] : cases) {
    TestWorld world;
    analytics::PlayTime time;
    world.Seconds(125);
    time.Pause();
    world.Seconds(pause);
    time.Continue();
    EXPECT_EQ(time.Minutes(), minutes);
  }
}
