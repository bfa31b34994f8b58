#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/OfflineState.h"
#include "game/app/StateMachine.h"
#include "game/config/Locations.h"
#include "tests/journeys/support/Journey.h"

using app::OfflineState;

namespace {

struct Results : Journey {
  void SetUp() override { WaitForState("GameState", 10); }
  void End(const char* event) {
    app::App::FSM().Event(event);
    Play(3.5);
  }
  int Dungeon() const { return app::App::Game().Location()->LevelToDisplay(); }
};

}  // namespace

TEST_F(Results, AVictoryOpensTheNextDungeon) {
  End(OfflineState::ON_BOSS_DEFEATED);
  TakePicture("victory");
  Tap("Result/Content/Next");
  WaitForState("GameState", 10);
  EXPECT_EQ(Dungeon(), 2);
}

TEST_F(Results, ADefeatBeginsTheDungeonAnew) {
  End(OfflineState::ON_DEFEATED_BY_BOSS);
  TakePicture("defeat");
  Tap("Result/Content/Next");
  WaitForState("GameState", 10);
  EXPECT_EQ(Dungeon(), 1);
}

TEST_F(Results, TheDeadRiseByThemselves) {
  End(OfflineState::ON_PLAYER_DEATH);
  TakePicture("death");
  EXPECT_EQ(app::App::FSM().StateName(), "DeathState");
  Play(6);
  EXPECT_EQ(app::App::FSM().StateName(), "GameState");
}

TEST_F(Results, ALostConnectionStartsTheGameAnew) {
  End(app::State::CONNECTION_LOST);
  TakePicture("connection");
  Tap("Panel/Reconnect");
  WaitForState("GameState", 10);
}
