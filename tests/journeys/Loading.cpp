/*
 * Checks that a location can be loaded, replaced, interrupted and retried without leaving a second
 * run or an old room pool behind. GoTo names the next location and changes to the loading state,
 * and EnterLocation then brings the player into the dungeon. Failures have to end in
 * "ConnectionLostState", where a button on the panel starts another attempt.
 */
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Game.h"
#include "game/app/States.h"
#include "game/config/Locations.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/foundation/StateMachine.h"
#include "game/run/Run.h"
#include "game/run/pools/RoomPool.h"
#include "game/world/rooms/Room.h"
#include "tests/journeys/support/Journey.h"
#include "tests/support/ExpectLog.h"

using config::Theme;

namespace {

// Not started in a dungeon, because there a failed load would quit the game with an error message.
struct NormalStart : Journey {
  NormalStart() : Journey({}) {}
};

struct Loading : NormalStart {
  void SetUp() override { EnterLocation(); }
  void GoTo(Theme theme) {
    auto location = std::make_shared<config::Location>();
    location->theme = theme;
    // Set before the state changes, so that it is in place when loading begins.
    app::App::Game().nextLocation = location;
    app::App::FSM().ChangeState(app::State::LocationLoading);
  }
};

}  // namespace

TEST_F(Loading, LoadingRemovesThePreviousLocation) {
  // A Ref can still be asked after the pool is gone, and then converts to false. A plain reference
  // would dangle after GoTo.
  const engine::Ref<run::RoomPool> old = *engine::World::Current().All<run::RoomPool>().front();
  GoTo(Theme::IceCave);
  EnterLocation();
  Play(1);
  TakeScreenshots("location_name");
  EXPECT_EQ(engine::World::Current().All<run::Run>().size(), 1u);
  EXPECT_FALSE(old);
  EXPECT_EQ(engine::World::Current().All<run::RoomPool>().size(), 1u);
  EXPECT_EQ(Fighter().CurrentRoom()->Theme(), Theme::IceCave);
}

TEST_F(Loading, MissingLocationLetsThePlayerRetry) {
  ExpectLog("the rooms of the theme \"MineshaftDeep\"");
  GoTo(Theme::MineshaftDeep);
  WaitForState("ConnectionLostState", 10);
  Play(1);
  TakeScreenshots("missing_location");
  Tap("Panel/Retry");
  EnterLocation();
}

TEST_F(Loading, ReloadingTheGameCancelsLoading) {
  // Reloading goes on by itself, whereas ConnectionLost waits for a tap. Either way, exactly one
  // run may exist at the end; a cancelled load that still finished would show up as another.
  for (const app::State state : {app::State::Reloading, app::State::ConnectionLost}) {
    GoTo(Theme::IceCave);
    Play(0.1);
    // Stops the test if loading is already over after 0.1 seconds, because then there would be
    // nothing to cancel.
    ASSERT_EQ(app::App::FSM().StateName(), "LocationLoadingState");
    app::App::FSM().ChangeState(state);
    if (state == app::State::ConnectionLost) {
      Play(2);
      Tap("Panel/Reconnect");  // called "Retry" after an error in the game
    }
    Play(1);
    EnterLocation();
    EXPECT_EQ(engine::World::Current().All<run::Run>().size(), 1u) << foundation::StateName(state);
  }
}

TEST_F(Loading, FailedRunLetsThePlayerRetry) {
  Play(3);
  // Raised by hand, so that the run fails at a known moment, when it has been going for 3 seconds.
  app::App::Game().onFightFailed.Raise("Can't spawn a monster");
  WaitForState("ConnectionLostState", 2);
  Play(1);
  Tap("Panel/Retry");
  EnterLocation();
  Play(3);  // anything left of the failed run, such as loot on the floor, would cause errors
}

using LoadingWithoutBoss = NormalStart;

// This fixture doesn't enter the location in SetUp as Loading does, so the boss can be replaced
// before the first load.
TEST_F(LoadingWithoutBoss, MissingBossLetsThePlayerRetry) {
  ExpectLog("Can't spawn nobody");
  CustomDungeon().boss = "nobody";
  WaitForState("MenuState");
  app::App::FSM().Event(app::Event::GoIntoBattle);
  WaitForState("ConnectionLostState", 10);
  Play(1);
  Tap("Panel/Retry");
  EnterLocation();
}
