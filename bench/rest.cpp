// What the game costs in a window while nothing on it moves: time stands still in a dungeon, torches and all.
#include <fmt/format.h>

#include <chrono>
#include <ctime>

#include "engine/core/Time.h"
#include "tests/support/PlayedGame.h"

namespace {

constexpr double limit = 0.1;  // of one core, drawn by the processor too

double ProcessorTime() {
  return static_cast<double>(std::clock()) / CLOCKS_PER_SEC;
}

}  // namespace

int main() {
  PlayedGame game({.start = {.dungeon = 1}});
  game.EnterLocation();
  engine::Time::SetScale(0);
  game.Play(1);

  const double began = ProcessorTime();
  const auto start = std::chrono::steady_clock::now();
  game.Play(3);
  const std::chrono::duration<double> passed = std::chrono::steady_clock::now() - start;
  const double share = (ProcessorTime() - began) / passed.count();
  fmt::print("a game that stands still takes {:.3f} of a core (at most {})\n", share, limit);
  return share <= limit ? 0 : 1;
}
