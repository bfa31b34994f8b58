// What a picture costs the processor where there is no graphics card: its driver draws on threads of its own, so the
// work of all counts. And how long the game itself stands still for the first one of a place.
#include "bench/Goals.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/foundation/StateMachine.h"
#include "game/loading/LoadingInterface.h"
#include "tests/support/PlayedGame.h"

namespace {

double WorkOfAllThreads() {
  timespec time{};
  clock_gettime(CLOCK_PROCESS_CPUTIME_ID, &time);
  return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

void Measure(Goals& goals, PlayedGame& game, std::string_view what, std::string_view state) {
  constexpr int pictures = 30;
  double first = 0;
  while (PlayedGame::State() != state || loading::LoadingInterface::IsShown()) first = TimeOf([&] { game.Frame(); });
  for (int i = 0; i < 3; ++i) game.Frame();  // what is drawn for the first time takes longer
  const double began = WorkOfAllThreads();
  for (int i = 0; i < pictures; ++i) game.Frame();
  goals.AtMost(what, (WorkOfAllThreads() - began) / pictures, 250, "ms");
  goals.AtMost("  the first one, for the game itself", first, 50, "ms");
}

}  // namespace

int main() {
  setenv("SDL_VIDEODRIVER", "offscreen", true);
  setenv("ALSOFT_DRIVERS", "null", true);
  Goals goals;
  PlayedGame game({.seed = 1});
  Measure(goals, game, "a picture of the choice of the hero", "CharacterSelectionState");
  app::App::FSM().Event(app::events::CharacterSelected);
  Measure(goals, game, "of the hall", "MenuState");
  app::App::FSM().Event(app::events::GoIntoBattle);
  Measure(goals, game, "of the first dungeon", "GameState");
  return goals.Result();
}
