// How long a location of each kind takes to load, undrawn: from the question for it to the hero's first step. Who
// fights in a single room waits less.
#include <chrono>

#include "bench/Goals.h"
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
  double seconds = 0;
  double longestFrame = 0;  // the loading screen stands still meanwhile
};

Load TimeLoad(const app::StartOptions& start) {
  PlayedGame game({.offscreen = true, .start = start});
  game.WaitForState("LocationLoadingState");
  Load load;
  while (!game.IsOver() && PlayedGame::State() == "LocationLoadingState") {
    const auto began = Clock::now();
    game.Frame();
    const double passed = std::chrono::duration<double>(Clock::now() - began).count();
    load.seconds += passed;
    load.longestFrame = std::max(load.longestFrame, passed);
  }
  if (PlayedGame::State() != "GameState") throw std::runtime_error("The location did not load");
  return load;
}

}  // namespace

int main() {
  Goals goals;
  for (const auto& [name, start, limit] : kinds) {
    const Load load = TimeLoad(start);
    goals.AtMost(name, load.seconds, limit, "s");
    goals.AtMost("  the longest frame", load.longestFrame, 0.2, "s");
  }
  return goals.Result();
}
