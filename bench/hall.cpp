// The cost of a frame in the hall, without drawing, and how long it takes to open the hall.
#include "bench/Limits.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/foundation/StateMachine.h"
#include "tests/bots/GameDriver.h"
#include "tests/journeys/support/Allocations.h"

namespace {

struct Cost {
  double frame;
  long allocations;  // per 1000 frames
};

Cost Measure(GameDriver& game) {
  game.Play(1);
  const long before = Allocations();
  for (int i = 0; i < 1000; ++i) game.Frame();
  const long allocations = Allocations() - before;
  return {MedianOf(1000, [&] { game.Frame(); }), allocations};
}

double OpenHall(GameDriver& game) {
  return TimeOf([&] {
    app::App::FSM().Event(app::Event::ShowHall);
    game.Frame();
  });
}

}  // namespace

// Uses an empty dungeon behind the hall, so that nothing moves there.
int main() {
  GameDriver game({.offscreen = true, .seed = 1, .start = {.emptyDungeon = config::Theme::Mineshaft}});
  game.EnterLocation();
  game.Play(20);  // let everything settle first
  const Cost before = Measure(game);
  const double first = OpenHall(game);
  const Cost inHall = Measure(game);
  app::App::FSM().Event(app::Event::GoIntoBattle);
  game.Play(1);
  const double again = OpenHall(game);

  Limits limits;
  limits.AtMost("frame in the hall", inHall.frame, 0.3, "ms");
  limits.AtMost("frame before the hall was opened", before.frame, 0.3, "ms");
  limits.AtMost("allocations added by the hall in 1,000 frames",  // all views are refreshed once a minute
                static_cast<double>(inHall.allocations - before.allocations), 1500, "allocations");
  limits.AtMost("opening the hall for the first time", first, 50, "ms");
  limits.AtMost("opening the hall again", again, 16.7, "ms");
  return limits.ExitCode();
}
