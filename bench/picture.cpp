// What a picture costs the processor where there is no graphics card: its driver draws on threads of its own, so the
// work of all counts.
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

double PictureOf(PlayedGame& game, std::string_view state) {
  constexpr int pictures = 30;
  while (PlayedGame::State() != state || loading::LoadingInterface::IsShown()) game.Frame();
  for (int i = 0; i < 3; ++i) game.Frame();  // what is drawn for the first time takes longer
  const double began = WorkOfAllThreads();
  for (int i = 0; i < pictures; ++i) game.Frame();
  return (WorkOfAllThreads() - began) / pictures;
}

}  // namespace

int main() {
  setenv("SDL_VIDEODRIVER", "offscreen", true);
  setenv("ALSOFT_DRIVERS", "null", true);
  Goals goals;
  PlayedGame game({.seed = 1});
  goals.AtMost("a picture of the choice of the hero", PictureOf(game, "CharacterSelectionState"), 250, "ms");
  app::App::FSM().Event(app::events::CharacterSelected);
  goals.AtMost("of the hall", PictureOf(game, "MenuState"), 250, "ms");
  app::App::FSM().Event(app::events::GoIntoBattle);
  goals.AtMost("of the first dungeon", PictureOf(game, "GameState"), 250, "ms");
  return goals.Result();
}
