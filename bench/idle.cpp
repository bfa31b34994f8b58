// The CPU load of the game in a window while nothing moves: time is stopped in a dungeon, even for the torches.
#include <chrono>

#include "bench/Limits.h"
#include "engine/core/Time.h"
#include "tests/bots/GameDriver.h"

int main() {
  setenv("SDL_VIDEODRIVER", "offscreen", true);
  GameDriver game({.start = {.dungeon = 1}});
  game.EnterLocation();
  engine::Time::SetScale(0);
  game.Play(10);  // until the name of the location has faded out, which takes longer with a slow driver

  const double workBefore = TimeOfAllThreads();
  const auto start = std::chrono::steady_clock::now();
  game.Play(3);
  const std::chrono::duration<double, std::milli> elapsed = std::chrono::steady_clock::now() - start;
  const double work = TimeOfAllThreads() - workBefore;
  Limits limits;
  limits.AtMost("CPU load while nothing moves", work / elapsed.count(), 0.1, "cores");
  return limits.ExitCode();
}
