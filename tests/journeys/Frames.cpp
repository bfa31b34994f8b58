#include <gtest/gtest.h>

#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/model/account/Data.h"
#include "tests/journeys/support/Allocations.h"
#include "tests/support/PlayedGame.h"

TEST(Frames, AllocateNothingWhileNothingHappens) {
  setenv("SDL_VIDEODRIVER", "offscreen", true);  // drawn like any other, into a window that nobody sees
  PlayedGame game({});
  game.EnterLocation();
  app::App::Game().PauseIngame();
  app::App::Data().ForceSave();  // or it is written while they are counted, on a slow machine
  for (int i = 0; i < 20; ++i) game.Frame();
  const long before = Allocations();
  ASSERT_GT(before, 0);
  for (int i = 0; i < 20; ++i) game.Frame();
  EXPECT_EQ(Allocations() - before, 0);
}
