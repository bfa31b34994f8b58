// The processor time of a frame on machines without a graphics card. The driver then draws with threads of its own, so
// this counts the work of all threads. Also measures how long the game freezes for the first frame of each place.
#include "bench/Limits.h"
#include "engine/ui/Interface.h"
#include "game/Display.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/foundation/StateMachine.h"
#include "game/loading/LoadingQueue.h"
#include "tests/bots/GameDriver.h"

namespace {

// Draws 30 frames a second of game time, as slow machines do. In real time, a busy machine would show other moments of
// the fight, and the results would differ.
void MeasureFrames(Limits& limits, std::string_view what, GameDriver& game) {
  constexpr bool isOffscreen = true;
  Display display(isOffscreen);
  const auto play = [&](int frames) {
    for (int i = 0; i < frames; ++i) {
      game.Play(1.0 / 30);
      display.Draw(engine::Interface::Current());
    }
  };
  play(5);  // the first frames take longer
  constexpr int frames = 60;
  const double start = TimeOfAllThreads();
  play(frames);
  limits.AtMost(what, (TimeOfAllThreads() - start) / frames, 60, "ms");
}

void MeasureFight(Limits& limits, std::string_view what, const app::StartOptions& start) {
  GameDriver game({.offscreen = true, .seed = 1, .start = start});
  game.EnterLocation();
  game.Play(5);
  MeasureFrames(limits, what, game);
}

void MeasureHall(Limits& limits) {
  GameDriver game({.offscreen = true, .seed = 1});
  game.EnterHall();
  game.Play(1);
  MeasureFrames(limits, "frame of the hall", game);
}

void MeasureScreens(Limits& limits) {
  GameDriver game({.offscreen = true, .seed = 1, .start = {.dungeon = 9}});
  game.EnterLocation();
  app::App::FSM().Event(app::Event::ShowEquipment);
  game.WaitForState("EquipmentState");
  game.Play(1);
  MeasureFrames(limits, "frame of the equipment, where the hero moves", game);
  app::App::FSM().Event(app::Event::ShowInventory);
  game.WaitForState("InventoryState");
  game.Play(1);
  MeasureFrames(limits, "frame of the inventory, where nothing moves", game);
}

void MeasureFirstFrame(Limits& limits, std::string_view what, GameDriver& game, std::string_view state) {
  double first = 0;
  while (GameDriver::State() != state || loading::LoadingQueue::Instance().IsLoading())
    first = TimeOf([&] { game.Frame(); });
  limits.AtMost(what, first, 50, "ms");
}

}  // namespace

int main() {
  setenv("SDL_VIDEODRIVER", "offscreen", true);
  setenv("ALSOFT_DRIVERS", "null", true);
  setenv("LIBGL_ALWAYS_SOFTWARE", "true", true);  // even if there is a graphics card
  Limits limits;
  MeasureFight(limits, "frame of a fight in the arena", {.arena = 1});
  MeasureFight(limits, "frame of a fight in dungeon 9", {.dungeon = 9});
  MeasureHall(limits);
  MeasureScreens(limits);

  GameDriver game({.seed = 1});
  MeasureFirstFrame(limits, "first frame of the hero selection, main thread only", game, "CharacterSelectionState");
  app::App::FSM().Event(app::Event::CharacterSelected);
  MeasureFirstFrame(limits, "  of the hall", game, "MenuState");
  app::App::FSM().Event(app::Event::GoIntoBattle);
  MeasureFirstFrame(limits, "  of the first dungeon", game, "GameState");
  return limits.ExitCode();
}
