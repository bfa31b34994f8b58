// How long a location of each kind takes to load, undrawn: from the question for it to the hero's first step, and what
// of it goes to which step, by the words that the player reads meanwhile.
#include <chrono>

#include "bench/Goals.h"
#include "engine/ui/Label.h"
#include "game/app/App.h"
#include "game/config/FloorKinds.h"
#include "game/ui/windows/CommonUI.h"
#include "tests/support/PlayedGame.h"

namespace {

using Clock = std::chrono::steady_clock;

struct Load {
  double seconds = 0;
  double longestFrame = 0;  // the loading screen stands still meanwhile
  std::vector<std::pair<std::string, double>> steps;
};

std::string Message() {
  return app::App::Service<ui::CommonUI>().Loading->Owner().Find("Panel/Message")->Need<engine::Label>().Text();
}

Load TimeLoad(const app::StartOptions& start) {
  PlayedGame game({.offscreen = true, .start = start});
  game.WaitForState("LocationLoadingState");
  Load load;
  while (!game.IsOver() && PlayedGame::State() == "LocationLoadingState") {
    const auto began = Clock::now();
    game.Frame();
    const double passed = std::chrono::duration<double>(Clock::now() - began).count();
    load.seconds += passed;
    const std::string step = Message();
    if (load.steps.empty() || load.steps.back().first != step) load.steps.emplace_back(step, 0);
    load.steps.back().second += passed;
    load.longestFrame = std::max(load.longestFrame, passed);
  }
  if (PlayedGame::State() != "GameState") throw std::runtime_error("The location did not load");
  return load;
}

void Measure(Goals& goals, std::string_view name, const app::StartOptions& start) {
  const Load load = TimeLoad(start);
  goals.AtMost(name, load.seconds, 0.5, "s");
  for (const auto& [step, seconds] : load.steps) fmt::print("  {:<50}{:>9.4g} s\n", step, seconds);
  goals.AtMost("  the longest frame", load.longestFrame, 0.2, "s");
}

}  // namespace

int main() {
  Goals goals;
  for (const config::LevelClass kind : config::floorKinds) Measure(goals, engine::NameOf(kind), {.floor = kind});
  Measure(goals, "Tower", {.tower = 1});
  Measure(goals, "Maze", {.maze = 1});
  Measure(goals, "Portal", {.portal = 1});
  return goals.Result();
}
