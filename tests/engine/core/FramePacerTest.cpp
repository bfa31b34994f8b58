#include "engine/core/FramePacer.h"

#include <gtest/gtest.h>

#include <cmath>
#include <random>

using engine::FramePacer;

TEST(FramePacer, WorldHasSixtyFramesASecondOnEveryDisplay) {
  for (const double hertz : {20.0, 30.0, 41.0, 50.0, 59.94, 60.0, 75.0, 144.0, 240.0}) {
    FramePacer pacer;
    int worldFrames = 0;
    constexpr int seconds = 10;
    for (int i = 0; i < seconds * hertz; ++i) worldFrames += pacer.Advance(1 / hertz);
    EXPECT_NEAR(worldFrames, seconds * 60, 2) << hertz;
  }
}

TEST(FramePacer, DisplayOfAboutSixtyHertzGetsOneWorldFrameEach) {
  std::mt19937 random;
  std::uniform_real_distribution<double> delay(0, 0.006);  // until the game wakes up, in seconds
  for (const double hertz : {59.0, 59.94, 60.0, 61.0}) {
    FramePacer pacer;
    double previous = 0;
    for (int i = 1; i < 10'000; ++i) {
      const double now = i / hertz + delay(random);
      ASSERT_EQ(pacer.Advance(now - previous), 1) << hertz << " Hz, frame " << i;
      ASSERT_EQ(pacer.Progress(), 1);
      previous = now;
    }
  }
}

TEST(FramePacer, FasterDisplayMovesEvenly) {
  for (const double hertz : {75.0, 100.0, 144.0, 240.0}) {
    FramePacer pacer;
    double previous = 0;
    for (int i = 0, worldFrames = 0; i < 1000; ++i) {
      worldFrames += pacer.Advance(1 / hertz);
      const double shown = worldFrames + pacer.Progress();
      const bool isSettled = i > hertz;  // it first has to notice that the display is faster
      if (isSettled) {
        ASSERT_NEAR(shown - previous, 60 / hertz, 0.02) << hertz << " Hz, frame " << i;
      }
      previous = shown;
    }
  }
}

TEST(FramePacer, GameContinuesWhereItWasAfterAHang) {
  FramePacer pacer;
  EXPECT_LE(pacer.Advance(60), 21);
  EXPECT_EQ(pacer.Advance(FramePacer::worldFrame), 1);
}
