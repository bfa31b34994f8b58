#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/creatures/Player.h"
#include "tests/journeys/support/Journey.h"

using BossPortal = Journey;

TEST_F(BossPortal, BringsTheHeroBeforeTheBoss) {
  WaitForState("GameState", 10);
  Play(2);
  creatures::Player& hero = *app::App::Game().Player();
  hero.OpenPortal();
  Play(1);
  TakePicture("portal");
  Play(2);
  EXPECT_TRUE(hero.IsInBossRoom());
  TakePicture("boss_room");
}
