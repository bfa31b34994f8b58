// The CPU cost of a drawn frame on machines without a graphics card. The software renderer uses threads of its own, so
// this counts the work of all threads. Also measures how long the game freezes for the first frame of each place.
#include "bench/Limits.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/foundation/StateMachine.h"
#include "game/loading/LoadingQueue.h"
#include "tests/bots/GameDriver.h"

namespace {

void Measure(Limits& limits, GameDriver& game, std::string_view what, std::string_view state) {
  constexpr int frames = 30;
  double first = 0;
  while (GameDriver::State() != state || loading::LoadingQueue::Instance().IsLoading())
    first = TimeOf([&] { game.Frame(); });
  for (int i = 0; i < 3; ++i) game.Frame();  // the first frames take longer
  const double start = TimeOfAllThreads();
  for (int i = 0; i < frames; ++i) game.Frame();
  limits.AtMost(what, (TimeOfAllThreads() - start) / frames, 250, "ms");
  limits.AtMost("  first frame, main thread only", first, 50, "ms");
}

}  // namespace

int main() {
  setenv("SDL_VIDEODRIVER", "offscreen", true);
  setenv("ALSOFT_DRIVERS", "null", true);
  Limits limits;
  GameDriver game({.seed = 1});
  Measure(limits, game, "frame of the hero selection", "CharacterSelectionState");
  app::App::FSM().Event(app::Event::CharacterSelected);
  Measure(limits, game, "frame of the hall", "MenuState");
  app::App::FSM().Event(app::Event::GoIntoBattle);
  Measure(limits, game, "frame of the first dungeon", "GameState");
  return limits.ExitCode();
}
