// The CPU load of the game in a window while nothing moves: time is stopped in a dungeon, even for the torches.
#include <chrono>
#include <ctime>

#include "bench/Goals.h"
#include "engine/core/Time.h"
#include "tests/support/PlayedGame.h"

namespace {

// Of all threads, because drawing also runs on the CPU.
double ProcessorTime() {
  return static_cast<double>(std::clock()) / CLOCKS_PER_SEC;
}

}  // namespace

int main() {
  setenv("SDL_VIDEODRIVER", "offscreen", true);
  PlayedGame game({.start = {.dungeon = 1}});
  game.EnterLocation();
  engine::Time::SetScale(0);
  game.Play(10);  // until the name of the place has faded out, which takes longer with a slow driver

  const double began = ProcessorTime();
  const auto start = std::chrono::steady_clock::now();
  game.Play(3);
  const std::chrono::duration<double> passed = std::chrono::steady_clock::now() - start;
  Goals goals;
  goals.AtMost("CPU load while nothing moves", (ProcessorTime() - began) / passed.count(), 0.1, "cores");
  return goals.Result();
}
