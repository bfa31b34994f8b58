// How much faster than real time the hero walks through a dungeon of each theme, without drawing and on one core.
// Includes building all rooms on the way.
#include "bench/Limits.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/ui/windows/GuiManager.h"
#include "tests/bots/GameDriver.h"

int main() {
  constexpr double seconds = 300;
  Limits limits;
  for (int dungeon = 1; dungeon <= 4; ++dungeon) {
    GameDriver game({.offscreen = true, .seed = dungeon, .start = {.dungeon = dungeon}});
    game.EnterLocation();
    auto& gui = app::Session<ui::GuiManager>();
    game.onFrame = [&gui] {
      if (gui.Top()) gui.CloseAll();  // levelling up opens a window that pauses the run
    };
    const double milliseconds = TimeOf([&] { game.Play(seconds); });
    limits.AtLeast(fmt::format("dungeon {}", dungeon), seconds * 1000 / milliseconds, 1000, "times real time");
  }
  return limits.ExitCode();
}
