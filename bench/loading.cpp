// How long a dungeon of each theme takes to load, without drawing, from the request until the hero can move. Also lists
// the time of each step by the message that the loading screen shows.
#include <chrono>

#include "bench/Limits.h"
#include "game/app/App.h"
#include "game/config/DungeonThemes.h"
#include "game/loading/LoadingQueue.h"
#include "tests/bots/GameDriver.h"

namespace {

using Clock = std::chrono::steady_clock;

struct Load {
  double seconds = 0;
  double longestFrame = 0;  // the loading screen freezes for this long
  std::vector<std::pair<std::string, double>> steps;
};

Load TimeLoad(const app::StartOptions& start) {
  GameDriver game({.offscreen = true, .start = start});
  game.WaitForState("LocationLoadingState");
  Load load;
  while (!game.HasQuit() && GameDriver::State() == "LocationLoadingState") {
    const auto frameStart = Clock::now();
    game.Frame();
    const double elapsed = std::chrono::duration<double>(Clock::now() - frameStart).count();
    load.seconds += elapsed;
    const std::string step = loading::LoadingQueue::Instance().Text();
    if (load.steps.empty() || load.steps.back().first != step) load.steps.emplace_back(step, 0);
    load.steps.back().second += elapsed;
    load.longestFrame = std::max(load.longestFrame, elapsed);
  }
  if (GameDriver::State() != "GameState") throw std::runtime_error("The location didn't load");
  return load;
}

void Measure(Limits& limits, std::string_view name, const app::StartOptions& start) {
  const Load load = TimeLoad(start);
  limits.AtMost(name, load.seconds, 0.2, "s");
  for (const auto& [step, seconds] : load.steps) fmt::print("  {:<50}{:>9.4g} s\n", step, seconds);
  limits.AtMost("  longest frame", load.longestFrame, 0.1, "s");
}

}  // namespace

int main() {
  Limits limits;
  for (const config::Theme theme : config::dungeonThemes)
    Measure(limits, engine::NameOf(theme), {.emptyDungeon = theme});
  Measure(limits, "Tower", {.tower = 1});
  Measure(limits, "Maze", {.maze = 1});
  Measure(limits, "Portal", {.portal = 1});
  return limits.ExitCode();
}
