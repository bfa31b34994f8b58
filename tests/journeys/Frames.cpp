#include "engine/render/device/Screen.h"
#include "game/Display.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "tests/journeys/support/Allocations.h"
#include "tests/journeys/support/Journey.h"

// Drawn like those in a window, but in steps: on a busy machine more would happen meanwhile.
struct Frames : Journey {
  Frames() { engine::Screen::Resize({320, 180}); }  // sooner drawn
  ~Frames() override { engine::Screen::Resize(usual); }

  long AllocationsIn(int frames) {
    const long before = Allocations();
    for (int i = 0; i < frames; ++i) {
      Frame();
      display.Draw(engine::Interface::Current());
    }
    return Allocations() - before;
  }

  const engine::Vector2 usual = engine::Screen::Size();
  Display display{true};
};

TEST_F(Frames, AllocateNothingWhileNothingHappens) {
  EnterLocation();
  app::App::Game().PauseIngame();
  EXPECT_GT(AllocationsIn(20), 0) << "at first";
  EXPECT_EQ(AllocationsIn(20), 0);
}
