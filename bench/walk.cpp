// How much faster than real time the hero walks through each kind of dungeon, without drawing and on one core. Includes
// building all rooms on the way.
#include "bench/Goals.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/ui/windows/GuiManager.h"
#include "tests/support/PlayedGame.h"

int main() {
  constexpr double seconds = 300;
  Goals goals;
  for (int dungeon = 1; dungeon <= 4; ++dungeon) {
    PlayedGame game({.offscreen = true, .seed = dungeon, .start = {.dungeon = dungeon}});
    game.EnterLocation();
    ui::GuiManager& gui = *app::App::Game().Gui();
    game.OnFrame = [&gui] {
      if (gui.Top()) gui.CloseAll();  // levelling up opens a window that pauses the run
    };
    const double spent = TimeOf([&] { game.Play(seconds); });
    goals.AtLeast(fmt::format("dungeon {}", dungeon), seconds * 1000 / spent, 1000, "times real time");
  }
  return goals.Result();
}
