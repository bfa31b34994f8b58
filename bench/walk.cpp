// How much faster than the clock the hero walks through each kind of dungeon, undrawn, on one core, with all the rooms
// that are built on his way.
#include <fmt/format.h>

#include <algorithm>
#include <chrono>
#include <ctime>

#include "game/app/App.h"
#include "game/app/Game.h"
#include "tests/support/PlayedGame.h"

namespace {

constexpr double gameTime = 300;  // seconds
constexpr double limit = 1000;

using Clock = std::chrono::steady_clock;

// Of this program alone: others may be using the machine. It is too slow to be asked in each frame.
double ProcessorTime() {
  return static_cast<double>(std::clock()) / CLOCKS_PER_SEC;
}

struct Pace {
  double times;  // as fast as the clock
  Clock::duration longest{};
};

[[gnu::noinline]] Pace Walk(PlayedGame& game) {
  Pace pace{};
  const double began = ProcessorTime();
  for (int i = 0; i < gameTime * 60 && !game.IsOver(); ++i) {
    const auto frame = Clock::now();
    game.Frame();
    pace.longest = std::max(pace.longest, Clock::now() - frame);
  }
  pace.times = gameTime / (ProcessorTime() - began);
  return pace;
}

}  // namespace

int main() {
  bool isQuick = true;
  for (int dungeon = 1; dungeon <= 4; ++dungeon) {
    PlayedGame game({.offscreen = true, .seed = dungeon, .start = {.dungeon = dungeon}});
    game.EnterLocation();
    const auto [times, longest] = Walk(game);
    isQuick = isQuick && times >= limit;
    fmt::print("dungeon {}  {:5.0f} times as fast (at least {}), the longest frame {:.1f} ms\n", dungeon, times, limit,
               std::chrono::duration<double, std::milli>(longest).count());
  }
  return isQuick ? 0 : 1;
}
