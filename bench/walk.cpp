// How much faster than the clock the hero walks through each kind of dungeon, undrawn, on one core, with all the rooms
// that are built on his way.
#include <fmt/format.h>

#include <chrono>

#include "game/Program.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "tests/support/TempFolder.h"

namespace {

using Clock = std::chrono::steady_clock;

constexpr double gameTime = 300;  // seconds
constexpr double limit = 300;

double Passed(Clock::time_point began) {
  return std::chrono::duration<double>(Clock::now() - began).count();
}

}  // namespace

int main() {
  bool isQuick = true;
  for (int dungeon = 1; dungeon <= 4; ++dungeon) {
    const TempFolder folder;
    Program game({.offscreen = true, .seed = dungeon, .data = folder.path, .start = {.dungeon = dungeon}});
    while (!game.IsOver() && !(app::App::HasGame() && app::App::Game().IsInLocation)) game.Frame();

    const auto began = Clock::now();
    double longest = 0;
    for (int i = 0; i < gameTime * 60 && !game.IsOver(); ++i) {
      const auto frame = Clock::now();
      game.Frame();
      longest = std::max(longest, Passed(frame));
    }
    const double times = gameTime / Passed(began);
    isQuick = isQuick && times >= limit;
    fmt::print("dungeon {}  {:5.0f} times as fast (at least {}), the longest frame {:.1f} ms\n", dungeon, times, limit,
               longest * 1000);
  }
  return isQuick ? 0 : 1;
}
