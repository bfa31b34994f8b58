// What a frame costs that is not drawn while the hero stands in the hall, and how long the hall takes to come.
#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <chrono>

#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/ui/framework/GuiManager.h"
#include "game/ui/screens/menu/MenuView.h"
#include "tests/journeys/support/Allocations.h"
#include "tests/support/PlayedGame.h"

namespace {

constexpr double limit = 0.3;  // milliseconds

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

double Open(PlayedGame& game) {
  return TimeOf([&] {
    app::App::Game().Gui()->ShowPopup<ui::MenuView>();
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
  const double first = Open(game);
  const Cost with = Measure(game);
  app::App::Game().Gui()->Screen<ui::MenuView>().Close();
  game.Play(1);
  const double again = Open(game);

  fmt::print("a frame takes {:.3f} ms with the hall (at most {}), {:.3f} without it; {} and {} allocations in 1000\n",
             with.frame, limit, without.frame, with.allocations, without.allocations);
  fmt::print("the hall opens in {:.1f} ms, later in {:.1f} ms\n", first, again);
  return with.frame <= limit && with.allocations <= without.allocations ? 0 : 1;
}
