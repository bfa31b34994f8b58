// The CPU load of the game in a window while nothing moves: time is stopped in a dungeon, even for the torches.
#include <chrono>
#include <ctime>

#include "bench/Limits.h"
#include "engine/core/Time.h"
#include "tests/support/GameDriver.h"

namespace {

// Of all threads, because drawing also runs on the CPU.
double ProcessorTime() {
  return static_cast<double>(std::clock()) / CLOCKS_PER_SEC;
}

}  // namespace

int main() {
  setenv("SDL_VIDEODRIVER", "offscreen", true);
  GameDriver game({.start = {.dungeon = 1}});
  game.EnterLocation();
  engine::Time::SetScale(0);
  game.Play(10);  // until the name of the location has faded out, which takes longer with a slow driver

  const double processorTimeBefore = ProcessorTime();
  const auto start = std::chrono::steady_clock::now();
  game.Play(3);
  const std::chrono::duration<double> elapsed = std::chrono::steady_clock::now() - start;
  Limits limits;
  limits.AtMost("CPU load while nothing moves", (ProcessorTime() - processorTimeBefore) / elapsed.count(), 0.1,
                "cores");
  return limits.ExitCode();
}
