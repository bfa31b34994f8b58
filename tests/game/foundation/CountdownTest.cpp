/*
 * Runs foundation::StartTimer in a test world and compares the whole sequence of values it
 * produces. The fixture listens to the observable countdown and adds -1 when the action is called,
 * so the order of both shows in one list.
 */
#include "game/foundation/Countdown.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "tests/support/TestWorld.h"

using engine::DateTime;
using testing::ElementsAre;

namespace {

struct Host : engine::Component {};
struct DeviceClock : engine::Clock {
  DateTime Time() const override { return DateTime::UtcNow(); }
};

struct CountdownTest : testing::Test, engine::Listener {
  CountdownTest() {
    Listen(cooldown.onChange, [this] { values.push_back(cooldown); });
  }
  engine::Routine Start(int64_t seconds) {
    // The timer takes the moment at which it ends, in Unix seconds, and not a duration.
    return foundation::StartTimer(host, &clock, &cooldown, clock.Time().UnixSeconds() + seconds,
                                  [this] { values.push_back(-1); });
  }
  TestWorld world;
  Host& host = world.Add().Add<Host>();
  DeviceClock clock;
  foundation::Observable<int64_t> cooldown;
  std::vector<int64_t> values;  // of the countdown; -1 is the call of the action
};

}  // namespace

// It calls the action a second after reaching 0, and then sets the 0 once more.
TEST_F(CountdownTest, CountdownReachesZeroAndCallsTheAction) {
  const auto running = Start(3);
  EXPECT_THAT(values, ElementsAre(3));
  world.Seconds(6);
  EXPECT_THAT(values, ElementsAre(3, 2, 1, 0, -1, 0));
}

TEST_F(CountdownTest, StoppedCountdownSkipsTheAction) {
  // Shows 1 at the start and 0 after a second. The action would come a second after that, but the
  // timer is stopped at 1.5.
  auto running = Start(1);
  world.Seconds(1.5);
  running.Stop();
  world.Seconds(3);
  EXPECT_THAT(values, ElementsAre(1, 0));
}

TEST_F(CountdownTest, ExpiredCountdownDoesntStart) {
  // The end is already past, so not even a 0 is set and the action isn't called.
  Start(-1);
  world.Seconds(3);
  EXPECT_THAT(values, ElementsAre());
}
