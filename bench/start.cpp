// How long a new player waits, with drawing and in real time: from the start of the process to the first state of the
// game and to the choice of a hero, from there to the hall, and from the click in the hall to the first frame of the
// dungeon. There is no visible window unless you set SDL_VIDEODRIVER=x11.
#include <array>
#include <chrono>
#include <cstdio>

#include "bench/Limits.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/foundation/StateMachine.h"
#include "game/loading/LoadingQueue.h"
#include "tests/bots/GameDriver.h"

namespace {

struct Step {
  const char* name;
  double limit;  // seconds
};
constexpr Step steps[] = {{"start to first state", 0.45},
                          {"start to hero selection", 1},
                          {"hero selection to hall", 1},
                          {"hall to dungeon", 0.3}};
constexpr int runs = 5;

using Times = std::array<double, std::size(steps)>;

// This clock is the same in all processes, so that the child can measure from the time at which it was started.
double Now() {
  return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

void PlayTo(GameDriver& game, std::string_view state) {
  while (app::App::FSM().StateName() != state || loading::LoadingQueue::Instance().IsLoading()) game.Frame();
}

void Start(double processStart) {
  setenv("SDL_VIDEODRIVER", "offscreen", false);
  GameDriver game({});
  while (!app::App::HasFSM()) game.Frame();
  const double first = Now();
  PlayTo(game, "CharacterSelectionState");
  const double choice = Now();
  app::App::FSM().Event(app::Event::CharacterSelected);
  PlayTo(game, "MenuState");
  const double hall = Now();
  app::App::FSM().Event(app::Event::GoIntoBattle);
  PlayTo(game, "GameState");
  fmt::print("{} {} {} {}\n", first - processStart, choice - processStart, hall - choice, Now() - hall);
}

Times TimeOneStart(const char* program) {
  const std::string command = fmt::format("'{}' {}", program, Now());
  FILE* child = popen(command.c_str(), "r");
  Times times{};
  const bool hasResult =
      child && std::fscanf(child, "%lf %lf %lf %lf", &times[0], &times[1], &times[2], &times[3]) == 4;
  if (!child || pclose(child) != 0 || !hasResult) throw std::runtime_error("The game didn't start");
  return times;
}

}  // namespace

int main(int count, char** arguments) {
  if (count > 1) {
    Start(std::stod(arguments[1]));
    return 0;
  }
  std::array<Times, runs> times;
  for (Times& run : times) run = TimeOneStart(arguments[0]);
  Limits limits;
  for (size_t i = 0; i < std::size(steps); ++i) {
    std::ranges::sort(times, {}, [i](const Times& run) { return run[i]; });
    limits.AtMost(steps[i].name, times[runs / 2][i], steps[i].limit, "s");
  }
  return limits.ExitCode();
}
