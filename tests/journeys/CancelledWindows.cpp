#include <gmock/gmock.h>

#include "game/app/Events.h"
#include "game/foundation/StateMachine.h"
#include "tests/bots/CancellingBot.h"
#include "tests/journeys/support/Journey.h"

using engine::Key;

namespace {

struct CancelledWindows : Journey, testing::WithParamInterface<int> {
  CancelledWindows() : Journey({}) {}  // the normal start, not right in a dungeon
  void SetUp() override {
    LevelUpTo(GetParam());
    EnterLocation();
    onFrame = ProtectFighter;
  }

  // Spends a while reading, until after midnight.
  void WaitUntilAfterMidnight() {
    SetDate(engine::DateTime::UtcNow().Date() + std::chrono::hours(24) - std::chrono::seconds(5));
    Play(60);
  }
};

}  // namespace

TEST_P(CancelledWindows, ClosingAnyWindowCostsNothing) {
  CancellingBot bot(*this);
  bot.onNewScreen = [this](const std::string&) { WaitUntilAfterMidnight(); };
  bot.PressAll();
  EXPECT_TRUE(bot.faults.empty()) << bot.Report();
}

TEST_P(CancelledWindows, LeavingARunByAnyKeyCostsNothing) {
  LossTracker losses;  // each call compares with the one before
  for (const Key key : {Key::H, Key::C, Key::I, Key::K}) {
    SCOPED_TRACE(engine::NameOf(key));
    Play(5);
    losses.FindLosses();
    losses.FindLossesInRun();
    Press(Key::I);
    Press(key);
    losses.FindLossesInRun();  // notices that the player has left the run
    Play(180);
    app::App::FSM().Event(app::Event::GoIntoBattle);
    EXPECT_EQ(State(), "GameState");
    EXPECT_THAT(losses.FindLossesInRun(), testing::IsEmpty());
    EXPECT_THAT(losses.FindLosses(), testing::IsEmpty());
  }
}

// Hero levels: with the shop, with the wheel and the arena, and with everything.
INSTANTIATE_TEST_SUITE_P(, CancelledWindows, testing::Values(8, 12, 50));
