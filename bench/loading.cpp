// How long a location of each kind takes to load, undrawn: from the question for it to the hero's first step.
#include <fmt/format.h>

#include <algorithm>
#include <chrono>

#include "game/app/App.h"
#include "game/foundation/StateMachine.h"
#include "tests/support/PlayedGame.h"

namespace {

using config::LevelClass;
using Clock = std::chrono::steady_clock;

constexpr double limit = 1.5;

struct Load {
  int frames = 0;
  double seconds = 0;
  double longestFrame = 0;  // the loading screen stands still meanwhile
};

bool IsIn(const char* state) {
  return app::App::HasFSM() && app::App::FSM().StateName() == state;
}

Load TimeLoad(LevelClass kind) {
  PlayedGame game({.offscreen = true, .start = {.floor = kind}});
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
  for (LevelClass kind : {LevelClass::Mineshaft, LevelClass::Catacomb, LevelClass::Sewers, LevelClass::IceCave}) {
    const Load load = TimeLoad(kind);
    isQuick = isQuick && load.seconds <= limit;
    fmt::print("{:<10}{:.3f} s in {} frames, the longest {:.0f} ms (at most {} s)\n", engine::NameOf(kind),
               load.seconds, load.frames, load.longestFrame * 1000, limit);
  }
  return isQuick ? 0 : 1;
}
