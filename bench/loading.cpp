// How long a location of each kind takes to load, undrawn: from the question for it to the hero's first step. Who
// fights in a single room waits less.
#include <fmt/format.h>

#include <algorithm>
#include <chrono>

#include "game/app/App.h"
#include "game/foundation/StateMachine.h"
#include "tests/support/PlayedGame.h"

namespace {

using config::LevelClass;
using Clock = std::chrono::steady_clock;

constexpr struct {
  const char* name;
  app::StartOptions start;
  double limit;  // seconds
} kinds[] = {
    {"Mineshaft", {.floor = LevelClass::Mineshaft}, 1.5},
    {"Catacomb", {.floor = LevelClass::Catacomb}, 1.5},
    {"Sewers", {.floor = LevelClass::Sewers}, 1.5},
    {"IceCave", {.floor = LevelClass::IceCave}, 1.5},
    {"Tower", {.tower = 1}, 0.5},
    {"Maze", {.maze = 1}, 0.5},
    {"Portal", {.portal = 1}, 0.5},
};

struct Load {
  int frames = 0;
  double seconds = 0;
  double longestFrame = 0;  // the loading screen stands still meanwhile
};

bool IsIn(const char* state) {
  return app::App::HasFSM() && app::App::FSM().StateName() == state;
}

Load TimeLoad(const app::StartOptions& start) {
  PlayedGame game({.offscreen = true, .start = start});
  game.WaitForState("LocationLoadingState");
  Load load;
  while (!game.IsOver() && IsIn("LocationLoadingState")) {
    const auto began = Clock::now();
    game.Frame();
    const double passed = std::chrono::duration<double>(Clock::now() - began).count();
    ++load.frames;
    load.seconds += passed;
    load.longestFrame = std::max(load.longestFrame, passed);
  }
  if (!IsIn("GameState")) throw std::runtime_error("The location did not load");
  return load;
}

}  // namespace

int main() {
  bool isQuick = true;
  for (const auto& [name, start, limit] : kinds) {
    const Load load = TimeLoad(start);
    isQuick = isQuick && load.seconds <= limit;
    fmt::print("{:<10}{:.3f} s in {} frames, the longest {:.0f} ms (at most {} s)\n", name, load.seconds, load.frames,
               load.longestFrame * 1000, limit);
  }
  return isQuick ? 0 : 1;
}
