// What a frame costs that is not drawn while the hero stands in the hall, and how long the hall takes to come.
#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <chrono>

#include "game/app/App.h"
#include "game/flow/Events.h"
#include "game/foundation/StateMachine.h"
#include "tests/journeys/support/Allocations.h"
#include "tests/support/PlayedGame.h"

namespace {

constexpr double limit = 0.3;             // milliseconds
constexpr double oneFrame = 1000.0 / 60;  // in which one is back from a dungeon

template <class Work>
double TimeOf(Work work) {
  const auto start = std::chrono::steady_clock::now();
  work();
  return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}

struct Cost {
  double frame;  // the median
  long allocations;
};

Cost Measure(PlayedGame& game) {
  std::array<double, 1000> times{};
  game.Play(1);
  const long before = Allocations();
  for (double& time : times) time = TimeOf([&] { game.Frame(); });
  const long allocations = Allocations() - before;
  std::ranges::sort(times);
  return {times[times.size() / 2], allocations};
}

double Return(PlayedGame& game) {
  return TimeOf([&] {
    app::App::FSM().Event(flow::events::ShowSettings);
    game.Frame();
  });
}

}  // namespace

// Behind the hall lies a floor on which nobody moves.
int main() {
  PlayedGame game({.offscreen = true, .seed = 1, .start = {.floor = config::LevelClass::Mineshaft}});
  game.EnterLocation();
  game.Play(20);  // it finds its way first
  const Cost without = Measure(game);
  const double first = Return(game);
  const Cost with = Measure(game);
  app::App::FSM().Event(flow::events::GoIntoBattle);
  game.Play(1);
  const double again = Return(game);

  fmt::print("a frame takes {:.3f} ms with the hall (at most {}), {:.3f} without it; {} and {} allocations in 1000\n",
             with.frame, limit, without.frame, with.allocations, without.allocations);
  fmt::print("one is back from the dungeon in {:.1f} ms, later in {:.1f} ms (at most {:.1f})\n", first, again,
             oneFrame);
  return with.frame <= limit && with.allocations <= without.allocations && again <= oneFrame ? 0 : 1;
}
