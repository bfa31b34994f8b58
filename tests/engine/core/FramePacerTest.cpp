/*
 * Simulates displays with many refresh rates and checks that FramePacer divides real time into
 * whole world frames and a progress between them, so that movement looks even. TestDisplay keeps a
 * pacer and the running totals, and a call of Show passes on the time of one display frame and
 * returns the movement seen in it. The random numbers start from the default seed, so a run can be
 * repeated.
 */
#include "engine/core/FramePacer.h"

#include <gtest/gtest.h>

#include <random>

using engine::FramePacer;

namespace {

// Shows frames at regular intervals. The game wakes up to a millisecond late for each.
struct TestDisplay {
  // Returns how far the world has moved on the display, in world frames.
  double Show(double hertz) {
    const double delay = std::uniform_real_distribution<double>(0, 0.001)(random);
    // The last delay is taken off again, so waking up late shifts single intervals but never adds
    // up. At 100 Hz, delays of 0.2 and then 0.9 ms make an interval of 10.7 ms.
    worldFrames += pacer.Advance(1 / hertz + delay - lastDelay);
    lastDelay = delay;
    // The position shown is the world frames plus the progress. The exchange stores the new
    // position and returns the old one.
    return worldFrames + pacer.Progress() - std::exchange(shown, worldFrames + pacer.Progress());
  }

  std::mt19937 random;
  FramePacer pacer;
  int worldFrames = 0;
  // Starting at 1 makes the first movement regular: at 60 Hz, one world frame with a progress of 1
  // gives 2 - 1 = 1.
  double lastDelay = 0, shown = 1;
};

}  // namespace

TEST(FramePacer, WorldHasSixtyFramesASecondOnEveryDisplay) {
  for (const double hertz : {20.0, 30.0, 41.0, 50.0, 59.94, 60.0, 75.0, 144.0, 240.0}) {
    TestDisplay display;
    constexpr int seconds = 10;
    for (int i = 0; i < seconds * hertz; ++i) display.Show(hertz);
    EXPECT_NEAR(display.worldFrames, seconds * 60, 2) << hertz;
  }
}

TEST(FramePacer, EverythingMovesEvenlyOnEveryDisplay) {
  for (const double hertz : {30.0, 41.0, 48.0, 50.0, 55.0, 75.0, 90.0, 100.0, 120.0, 144.0, 165.0, 240.0}) {
    TestDisplay display;
    // At 30 Hz the world moves 2 frames per display frame, at 144 Hz about 0.42.
    for (int i = 0; i < 1000; ++i) ASSERT_NEAR(display.Show(hertz), 60 / hertz, 0.08) << hertz << " Hz, frame " << i;
  }
}

TEST(FramePacer, DisplayOfAboutSixtyHertzShowsEachWorldFrameOnce) {
  for (const double hertz : {59.5, 59.94, 60.0, 60.5}) {
    TestDisplay display;
    for (int i = 1; i < 10'000; ++i) {
      display.Show(hertz);
      // By the clock alone, 10,000 frames at 59.5 Hz would need about 84 additional world frames.
      // The pacer has to follow the display instead.
      ASSERT_EQ(display.worldFrames, i) << hertz << " Hz";
      ASSERT_NEAR(display.pacer.Progress(), 1, 0.07) << hertz << " Hz, frame " << i;
    }
  }
}

TEST(FramePacer, MovementContinuesEvenlyOnAnotherDisplay) {
  // The same pacer goes through all rates, so what it has learnt from one display must not disturb
  // the next.
  TestDisplay display;
  for (const double hertz : {144.0, 60.0, 240.0, 50.0}) {
    for (int i = 0; i < 100; ++i) ASSERT_NEAR(display.Show(hertz), 60 / hertz, 0.08) << hertz << " Hz, frame " << i;
  }
}

TEST(FramePacer, GameContinuesWhereItWasAfterAHang) {
  FramePacer pacer;
  // A minute would be 3600 world frames. Most of them are dropped, and the next frame is a normal
  // one again.
  EXPECT_LE(pacer.Advance(60), 21);
  EXPECT_EQ(pacer.Advance(FramePacer::worldFrame), 1);
}
