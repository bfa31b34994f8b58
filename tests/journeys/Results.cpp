#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/config/Locations.h"
#include "game/flow/Events.h"
#include "game/foundation/StateMachine.h"
#include "tests/journeys/support/Journey.h"

namespace events = flow::events;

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
  End(events::BossDefeated);
  TakePicture("victory");
  Tap("Result/Content/Next");
  WaitForState("GameState", 10);
  EXPECT_EQ(Dungeon(), 2);
}

TEST_F(Results, ADefeatBeginsTheDungeonAnew) {
  End(events::DefeatedByBoss);
  TakePicture("defeat");
  Tap("Result/Content/Next");
  WaitForState("GameState", 10);
  EXPECT_EQ(Dungeon(), 1);
}

TEST_F(Results, TheDeadRiseByThemselves) {
  End(events::PlayerDeath);
  TakePicture("death");
  EXPECT_EQ(app::App::FSM().StateName(), "DeathState");
  Play(6);
  EXPECT_EQ(app::App::FSM().StateName(), "GameState");
}

TEST_F(Results, ALostConnectionStartsTheGameAnew) {
  End(events::ConnectionLost);
  TakePicture("connection");
  Tap("Panel/Reconnect");
  WaitForState("GameState", 10);
}
