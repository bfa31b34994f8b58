// What the game costs in a window while nothing on it moves: time stands still in a dungeon, torches and all.
#include <chrono>
#include <ctime>

#include "bench/Goals.h"
#include "engine/core/Time.h"
#include "tests/support/PlayedGame.h"

namespace {

// Of all threads: the processor draws, too.
double ProcessorTime() {
  return static_cast<double>(std::clock()) / CLOCKS_PER_SEC;
}

}  // namespace

int main() {
  setenv("SDL_VIDEODRIVER", "offscreen", true);
  PlayedGame game({.start = {.dungeon = 1}});
  game.EnterLocation();
  engine::Time::SetScale(0);
  game.Play(10);  // the name of the place still fades, which a slow driver stretches

  const double began = ProcessorTime();
  const auto start = std::chrono::steady_clock::now();
  game.Play(3);
  const std::chrono::duration<double> passed = std::chrono::steady_clock::now() - start;
  Goals goals;
  goals.AtMost("a game that stands still", (ProcessorTime() - began) / passed.count(), 0.1, "of a core");
  return goals.Result();
}
