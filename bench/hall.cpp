// What a frame costs that is not drawn while the hero stands in the hall, and how long the hall takes to come.
#include "bench/Goals.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/foundation/StateMachine.h"
#include "tests/journeys/support/Allocations.h"
#include "tests/support/PlayedGame.h"

namespace {

struct Cost {
  double frame;
  long allocations;  // in 1000
};

Cost Measure(PlayedGame& game) {
  game.Play(1);
  const long before = Allocations();
  for (int i = 0; i < 1000; ++i) game.Frame();
  const long allocations = Allocations() - before;
  return {MedianOf(1000, [&] { game.Frame(); }), allocations};
}

double Return(PlayedGame& game) {
  return TimeOf([&] {
    app::App::FSM().Event(app::events::ShowHall);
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
  app::App::FSM().Event(app::events::GoIntoBattle);
  game.Play(1);
  const double again = Return(game);

  Goals goals;
  goals.AtMost("a frame with the hall", with.frame, 0.3, "ms");
  goals.AtMost("and without it", without.frame, 0.3, "ms");
  goals.AtMost("allocations in 1000 frames that the hall adds",  // its signs are written anew each minute
               static_cast<double>(with.allocations - without.allocations), 300, "allocations");
  goals.AtMost("back from the dungeon for the first time", first, 50, "ms");
  goals.AtMost("and later: within a frame", again, 16.7, "ms");
  return goals.Result();
}
