#include <gtest/gtest.h>

#include "game/app/App.h"
#include "game/app/Game.h"
#include "tests/journeys/support/Allocations.h"
#include "tests/support/PlayedGame.h"

TEST(Frames, AllocateNothingWhileNothingHappens) {
  setenv("SDL_VIDEODRIVER", "offscreen", true);  // drawn like any other, into a window that nobody sees
  PlayedGame game({});
  game.EnterLocation();
  app::App::Game().PauseIngame();
  game.Play(4);  // his arrival is saved within 3 s
  const long before = Allocations();
  ASSERT_GT(before, 0);
  for (int i = 0; i < 20; ++i) game.Frame();
  EXPECT_EQ(Allocations() - before, 0);
}
