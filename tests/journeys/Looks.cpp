/*
 * Checks that a player who opens screens and leaves them again loses nothing, even if they stay
 * for minutes or past midnight. Both tests run once for each value handed to Reach: 8, 12 and 50.
 */
#include <gmock/gmock.h>

#include "game/app/Events.h"
#include "game/foundation/StateMachine.h"
#include "tests/journeys/support/Journey.h"
#include "tests/support/HesitantPlayer.h"

using engine::Key;

namespace {

struct Looks : Journey, testing::WithParamInterface<int> {
  Looks() : Journey({}) {}
  void SetUp() override {
    Reach(GetParam());
    EnterLocation();
    // Restores the scroll only in "GameState", so one that is lost on another screen stays lost
    // long enough to be noticed.
    OnFrame = [] {
      if (State() == "GameState" && Hero().CurrentScrolls == 0) Hero().CurrentScrolls = 1;  // something to lose
    };
  }

  // Spends a while reading, until after midnight.
  void ReadOverMidnight() {
    // Date() drops the time of day, so this is 23:59:55 UTC today, and the 60 seconds of play end
    // at about 00:00:55 tomorrow.
    SetDate(engine::DateTime::UtcNow().Date() + std::chrono::hours(24) - std::chrono::seconds(5));
    Play(60);
  }
};

}  // namespace

TEST_P(Looks, CostNothingWhateverIsOpenedAndLeft) {
  HesitantPlayer player(*this);
  player.OnNewPlace = [this](const std::string&) { ReadOverMidnight(); };
  player.PressAll();
  EXPECT_TRUE(player.Faults.empty()) << player.Report();
}

TEST_P(Looks, OfMinutesCostNothingByWhicheverKey) {
  Belongings belongings;
  for (const Key key : {Key::H, Key::C, Key::I, Key::K}) {
    SCOPED_TRACE(engine::NameOf(key));
    Play(5);
    // Called only for their effect, so that the same calls after the return to battle report just
    // what happened in between.
    belongings.Missing();
    belongings.LostBehind(false);
    Press(Key::I);
    Press(key);
    belongings.LostBehind(false);
    Play(180);
    app::App::FSM().Event(app::events::GoIntoBattle);
    EXPECT_EQ(State(), "GameState");
    EXPECT_THAT(belongings.LostBehind(false), testing::IsEmpty());
    EXPECT_THAT(belongings.Missing(), testing::IsEmpty());
  }
}

INSTANTIATE_TEST_SUITE_P(, Looks, testing::Values(8, 12, 50));
