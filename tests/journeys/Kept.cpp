#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Game.h"
#include "game/config/Locations.h"
#include "game/foundation/StateMachine.h"
#include "game/model/account/Data.h"
#include "tests/journeys/support/Journey.h"
#include "tests/support/Things.h"

struct Kept : Journey {
  Kept() : Journey({}) {}
  void SetUp() override { EnterLocation(); }
  static model::Player& Account() { return app::App::Data().Player(); }
};

TEST_F(Kept, TheHeroGoesOnWhereHeStopped) {
  model::Character& hero = Account().GetSelectedCharacter();
  hero.AddExperience(3000);
  hero.ChangeSoft(1234, "gift");
  app::App::Game().Fight.Win();
  Play(1);
  const auto things = ThingsOf(Account());
  const int level = hero.Level();
  app::App::FSM().ChangeState("MenuState");
  Play(1);
  TakePicture("kept_before");

  StartAgain();
  WaitForState("MenuState");
  Play(1);
  TakePicture("kept_after");
  EXPECT_EQ(ThingsOf(Account()), things);
  EXPECT_EQ(Account().GetSelectedCharacter().Level(), level);
  EnterLocation();
  EXPECT_EQ(app::App::Game().Location()->LevelToDisplay(), 2);
}

TEST_F(Kept, TheDrowIsAHeroOfTheSameAccount) {
  Account().ChangeHard(7, "gift");
  StartAgain({.hero = config::PlayerClass::Drow});
  EnterLocation();
  EXPECT_EQ(Account().GetSelectedCharacter().Id, "drow_female");
  EXPECT_EQ(Account().Characters().size(), 2u);
  EXPECT_EQ(Account().Hard, 7);
}
